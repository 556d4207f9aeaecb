export const filterTypes: Record<string, { name: string; value: number }> = {
  dns: { name: 'DNS server', value: 1 },
  http: { name: 'Web server', value: 2 },
  game: { name: 'Game server', value: 3 },
}

export const countriesByNumber = {
  124: 'Canada', 276: 'Germany', 356: 'India', 528: 'Netherlands', 616: 'Poland', 807: 'North Macedonia', 826: 'United Kingdom', 840: 'United States',
}
