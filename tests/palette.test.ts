import { accessFindings } from './accessibility'
import { expect, test } from './portal'

const hues = ['primary', 'secondary', 'success', 'info', 'warning', 'danger']
const texts = ['<a href="#">link</a>', '<code>code</code>', ...[...hues, 'muted'].map((hue) => `<span class="text-${hue}">text</span>`)]
  .map((text) => `<div>${text}</div>`).join('')

const specimen = (hue: string) => `
  <div class="col-2 d-grid gap-2">
    ${texts}
    <span class="badge text-bg-${hue}">badge</span> <span class="badge bg-${hue}">badge</span>
    <button class="btn btn-${hue}">button</button> <button class="btn btn-outline-${hue}">outline</button>
    <button class="btn btn-outline-${hue} active">chosen</button>
    <div class="alert alert-${hue} m-0">alert ${texts}</div>
    <div class="callout callout-${hue}">callout <div><a href="#">link</a></div></div>
    <div class="card card-${hue}"><div class="card-header">card</div></div>
    <table class="table table-striped">
      <tr class="table-${hue}"><td>row</td></tr> <tr class="table-${hue}"><td>row ${texts}</td></tr> <tr><td>${texts}</td></tr>
    </table>
  </div>`

test.beforeEach(async ({ page }) => {
  await page.goto('#/')
  await expect(page.getByText('4711')).toBeVisible()
})

test('the kit\'s classes are readable in every hue, light and dark', async ({ page }) => {
  await page.locator('main').evaluate((main, markup) => { main.innerHTML = markup }, `<div class="row g-3 m-0">${hues.map(specimen).join('')}</div>`)
  expect((await accessFindings(page)).filter((finding) => finding.includes('color-contrast'))).toEqual([])
})

/** WCAG's relative luminance of "rgb(…)". axe-core measures only text. */
function luminance(color: string): number {
  const [red = 0, green = 0, blue = 0] = (color.match(/\d+/g) ?? []).map((value) => Number(value) / 255)
    .map((value) => (value <= 0.04045 ? value / 12.92 : ((value + 0.055) / 1.055) ** 2.4))
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue
}

test('the outline of a box to tick has a contrast of 3, ticked or not', async ({ page }) => {
  const pairs = await page.locator('main').evaluate((main) => ['light', 'dark'].flatMap((mode) => {
    document.documentElement.dataset.bsTheme = mode
    main.innerHTML = '<input type="radio" class="form-check-input"> <input type="checkbox" class="form-check-input" checked>'
    return [...main.children].map((box) => [getComputedStyle(box).borderColor, getComputedStyle(document.body).backgroundColor])
  }))
  for (const pair of pairs) {
    const shades = pair.map((color) => luminance(color) + 0.05)
    expect(Math.max(...shades) / Math.min(...shades), pair.join(' on ')).toBeGreaterThanOrEqual(3)
  }
})
