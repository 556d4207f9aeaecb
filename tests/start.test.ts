import { expect, test } from './portal'

test('the page starts', async ({ page }) => {
  await page.goto('#/')
  await expect(page.getByText('Dashboard')).toBeVisible()
})
