import { vendorBoothRosterApi } from '../../src/repositories/booth-roster/vendor-booth-roster.api';
import { violations } from '../accessibility';
import { expect, test } from '../fixtures';

test('Vera opens times for video calls on two days and asks another question, and Anna finds them', async ({ app, backend, page }) => {
  const plan = page.getByRole('dialog', { name: /^Plan (meetings|video calls)$/ });
  const place = (name: string) => plan.getByRole('button', { name, exact: true });
  await app.signIn('vera');
  await app.open('/#/org/expo/booth-meetings/list/exhibitor0?eventType=EventType.BOOTH');
  await expect(place('12:00 PM, place 2')).toHaveAttribute('aria-pressed', 'true');
  expect(await violations(page)).toEqual([]);

  await plan.getByRole('radio', { name: 'Video calls' }).click();
  await expect(plan).toHaveCount(1);
  await expect(place('12:00 PM, place 2')).toHaveAttribute('aria-pressed', 'false');
  await place('1:00 PM, place 1').click();
  await plan.getByRole('button', { name: 'Thursday, 18 Jun 2026' }).click();
  // The arrow keys lead from place to place.
  await place('10:00 AM, place 1').focus();
  await page.keyboard.press('ArrowUp');
  await page.keyboard.press('Enter');
  await expect(place('9:30 AM, place 1')).toHaveAttribute('aria-pressed', 'true');
  await plan.getByRole('textbox', { name: 'Question to visitors (English)' }).fill('Do you have a camera?');
  // What has not been sent yet is sent now.
  await page.keyboard.press('Escape');
  await expect(plan).toHaveCount(0);
  await expect.poll(() => backend.calls(vendorBoothRosterApi.update)).toHaveLength(1);
  const [update] = await backend.calls(vendorBoothRosterApi.update);
  expect(Object.keys(update!.body as object).sort()).toEqual(['orgId', 'phoneItems', 'phoneQuestion', 'vendorId']);

  await app.signIn('anna');
  await app.open('/#/org/expo/pair-finder/booth/exhibitor0/PHONE_BOOTH');
  const finder = page.getByRole('dialog', { name: /^Pick videocall time/ });
  await expect(finder.getByRole('radio', { name: '1:00 – 1:20 PM' })).toHaveCount(1);
  await finder.getByRole('radio', { name: '9:30 – 9:50 AM' }).check();
  await finder.getByRole('button', { name: 'Next' }).click();
  await expect(page.getByText('Do you have a camera?')).toBeVisible();
});
