/** What markup says, without its tags. */
export const textOf = (markup: string): string =>
  /[<&]/.test(markup) ? new DOMParser().parseFromString(markup, 'text/html').body.textContent : markup
