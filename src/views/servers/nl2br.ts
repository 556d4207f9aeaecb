/** The portal's descriptions are markup whose line feeds break lines too. */
export const nl2br = (markup: string) => markup.replace(/\r?\n/g, '<br>')
