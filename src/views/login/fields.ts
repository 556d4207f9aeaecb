import { isPackaged } from '@/helpers/isPackaged'

/** What the panels of the sign-in page share: typed in one, it is found in the others. */
export const emptyFields = () => ({
  login: '',
  password: '',
  isPasswordVisible: false,
  twoFactorAuthCode: '',
  emailCode: '',
  captchaCode: '',
  /** The widget, or else the portal's picture with a code to copy. The widget works on web pages only, not from files. */
  primaryCaptcha: !isPackaged,
})

export type Fields = ReturnType<typeof emptyFields>

/** The code from the mail, which may have written it as 123 456. */
export const mailedCode = ({ emailCode }: Fields) => emailCode.replace(/\s/g, '')
