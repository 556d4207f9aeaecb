/** How the staff may reach the customer's server. */
export interface Access {
  isAllowed: boolean
  ip: string
  rootPassword: string
  isRootRestricted: boolean
  sudoUser: string
  sudoPassword: string
  port: string | number
}

export const noAccess = (): Access => ({
  isAllowed: false, ip: '', rootPassword: '', isRootRestricted: false, sudoUser: '', sudoPassword: '', port: 22,
})

/** The settings that a ticket's custom values give. */
export function storedAccess(values: Record<string, { fieldvalue: string }>): Access {
  const before = noAccess()
  const sudoUser = values[8]?.fieldvalue ?? before.sudoUser
  const sudoPassword = values[9]?.fieldvalue ?? before.sudoPassword
  return {
    isAllowed: values[11] ? values[11].fieldvalue === 'y' : before.isAllowed,
    ip: values[5]?.fieldvalue ?? before.ip,
    rootPassword: values[6]?.fieldvalue ?? before.rootPassword,
    isRootRestricted: sudoUser !== '' && sudoPassword !== '',
    sudoUser,
    sudoPassword,
    port: values[10]?.fieldvalue ?? before.port,
  }
}
