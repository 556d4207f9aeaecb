declare module 'virtual:catalogs' {
  type Load = () => Promise<{ default: Record<string, unknown> }>
  /** One loader per language, which gives one loader per namespace. */
  const languages: Record<string, () => Promise<{ default: Record<string, Load> }>>
  export default languages
}
