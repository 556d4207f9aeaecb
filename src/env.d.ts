interface ImportMetaEnv {
  readonly VITE_API_URL?: string
  readonly VITE_PORTAL_URL?: string
  readonly VITE_PORTAL_LOGO?: string
  readonly VITE_PROVIDER_CALLBACK?: string
  readonly VITE_SUPPORT_EMAIL?: string
  readonly VITE_INVOICE_EMAIL?: string
  readonly VITE_LICENSE_EMAIL?: string
  readonly VITE_SSL_EMAIL?: string
  readonly VITE_SSL_HELP_URL?: string
  readonly VITE_SSL_PRICES_URL?: string
  readonly VITE_TURNSTILE_SCRIPT?: string
  readonly VITE_TURNSTILE_SITE_KEY?: string
  readonly VITE_RECAPTCHA_SITE_KEY?: string
  readonly VITE_TERMS_URL?: string
  readonly VITE_PRIVACY_URL?: string
  readonly VITE_PUBLIC_SITE?: string
  readonly VITE_RAPID_DEPLOY_URL?: string
  readonly VITE_BUY_NOW_URL?: string
  readonly VITE_MAIL_RELAY_SITE?: string
  readonly VITE_MAIL_RELAY_API_DOCS?: string
  readonly VITE_SALES_EMAIL?: string
  readonly VITE_DOMAIN_PRICES_URL?: string
  readonly VITE_DNS1_HOST?: string
  readonly VITE_DNS1_IP?: string
  readonly VITE_DNS2_HOST?: string
  readonly VITE_DNS2_IP?: string
  readonly VITE_DNS3_HOST?: string
  readonly VITE_DNS3_IP?: string
  readonly VITE_COMPANY_NAME?: string
  readonly VITE_TEMPLATE_HOST?: string
  readonly VITE_BROWSER_CONSOLE?: string
  readonly VITE_VNC_PICTURE?: string
  readonly VITE_CONSOLE_PICTURE?: string
  readonly VITE_PAYPAL_SCRIPT?: string
  readonly VITE_PAYPAL_CLIENT_ID?: string
  readonly VITE_BANK_PAYEE?: string
  readonly VITE_BANK_ACCOUNT_NO?: string
  readonly VITE_BANK_IFSC?: string
}

interface ImportMeta {
  readonly env: ImportMetaEnv
}

interface Window {
  /** The session recorder that some deployments add to the page. */
  OpenReplay?: { setUserID: (id: string) => void }
}
