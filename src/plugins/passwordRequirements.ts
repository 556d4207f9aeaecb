const defaults = {
  numCharacters: 8,
  useLowercase: true,
  useUppercase: true,
  useNumbers: true,
  useSpecial: true,
  /** Whether the box lists the comparison of both passwords; it is made in any case. */
  matchPass: true,
  style: 'light',
  fadeTime: 300,
}

type Options = typeof defaults

interface Rule {
  name: string
  text: string
  listed: boolean
  met: (password: string) => boolean
}

function valueOf(id: string): string | undefined {
  const element = document.getElementById(id)
  return element instanceof HTMLInputElement ? element.value : undefined
}

function rulesFor({ numCharacters, useLowercase, useUppercase, useNumbers, useSpecial, matchPass }: Options): Rule[] {
  const contains = (pattern: RegExp, used: boolean) => (password: string) => !used || pattern.test(password)
  return [
    { name: 'numCharacters', text: '# of characters', listed: true, met: (password) => password.length >= numCharacters },
    { name: 'useLowercase', text: 'Lowercase letter', listed: useLowercase, met: contains(/[a-z]/, useLowercase) },
    { name: 'matchPassUI', text: 'Both Passwords Match', listed: matchPass, met: () => valueOf('password') === valueOf('password2') },
    { name: 'useUppercase', text: 'Capital letter', listed: useUppercase, met: contains(/[A-Z]/, useUppercase) },
    { name: 'useNumbers', text: 'Number', listed: useNumbers, met: contains(/\d/, useNumbers) },
    { name: 'useSpecial', text: 'Special character', listed: useSpecial, met: contains(/[!,%&@#$^*?_~]/, useSpecial) },
  ]
}

/**
 * While a new password is typed into an input with the class "pr-password", a box under it ticks the rules that the
 * password meets. Rules that a screen doesn't ask for can be switched off. It only helps: no form depends on it.
 */
export function passwordRequirements(options: Partial<Options> = {}): void {
  const settings = { ...defaults, ...options }
  const rules = rulesFor(settings)
  const box = createBox(settings, rules.filter(({ listed }) => listed))
  let fading: Animation | undefined

  function show() {
    fading?.cancel()
    fading = undefined
    if (box.isConnected) return
    document.body.append(box)
    box.animate({ opacity: [0, 1] }, settings.fadeTime)
  }
  function hide() {
    if (!box.isConnected || fading) return
    fading = box.animate({ opacity: [1, 0] }, { duration: settings.fadeTime, fill: 'forwards' })
    fading.onfinish = () => {
      box.remove()
      // A finished fade would hold the box transparent when it comes back.
      fading?.cancel()
      fading = undefined
    }
  }
  function place() {
    const shown = [...document.querySelectorAll('.pr-password')].filter((input) => input.getClientRects().length > 0)
    const last = shown.at(-1)
    if (!last) return
    const { left, top } = last.getBoundingClientRect()
    box.style.left = `${left + window.scrollX}px`
    box.style.top = `${top + window.scrollY + last.clientHeight}px`
  }

  function evaluate({ target }: Event) {
    if (!(target instanceof HTMLInputElement) || !target.matches('.pr-password')) return
    const unmet = rules.filter(({ met }) => !met(target.value))
    for (const { name } of rules) {
      const isMet = !unmet.some((rule) => rule.name === name)
      box.querySelector(`.pr-${name} > span`)?.classList.toggle('pr-ok', isMet)
    }
    if (unmet.length === 0) return hide()
    show()
    place()
  }

  document.addEventListener('focusin', evaluate)
  document.addEventListener('input', evaluate)
  document.addEventListener('focusout', hide)
}

function createBox({ numCharacters, style }: Options, rules: Rule[]): HTMLElement {
  const box = document.createElement('div')
  box.id = 'pr-box'
  box.className = style
  box.innerHTML = `<i></i><div id="pr-box-inner">
    <p>The minimum password length is ${numCharacters} characters and must contain at least 1 lowercase letter, 1 capital letter, 1 number, and 1 special character.</p>
    <ul>${rules.map(({ name, text }) => `<li class="pr-${name}"><span></span>${text}</li>`).join('')}</ul>
  </div>`
  return box
}
