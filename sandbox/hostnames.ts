export const isHostname = (name: unknown): name is string =>
  typeof name === 'string' && /^([\p{L}\d]([\p{L}\d-]*[\p{L}\d])?\.)+\p{L}{2,}$/u.test(name)
