/*
 * Tests who belongs to an exhibitor: the admin picks staff and company admins in a form, accepts
 * or declines people who say that they work there, and participants see whom they can call.
 * Changes made by somebody else go straight through the backend with that person's login, while
 * the page under test stays open or is opened afterwards.
 */
import { accountApi } from '../../src/repositories/account/account.api';
import { orgProfileApi } from '../../src/repositories/org-profile/org-profile.api';
import { violations } from '../accessibility';
import { expect, phone, test } from '../fixtures';

test('An exhibitor’s admin chooses its staff and its admins, and its page shows them', async ({ app, page }) => {
  await app.signIn('vera');
  await app.open('/#/ngx-form/exhibitor/expo/exhibitor0');
  const form = page.getByRole('dialog', { name: /^Edit - / });
  // A form that disappears has been accepted. One that is refused stays open, so this helper is
  // not used where a refusal is expected.
  const save = async () => {
    await form.getByRole('button', { name: 'Save' }).click();
    await expect(form).toHaveCount(0);
  };
  const card = (name: string) => page.locator('mv-vendor-card').filter({ has: page.getByRole('heading', { name, exact: true }) });

  await page.getByRole('button', { name: 'Edit staff' }).click();
  const anna = form.getByRole('checkbox', { name: 'Anna Wintermoor' });
  // `page.keyboard` types into whatever has the focus, so the test first waits until that is the
  // search field.
  await expect(form.getByRole('searchbox')).toBeFocused();
  await page.keyboard.type('winterm');
  await anna.click();
  await expect(form).toContainText('5 selected');
  expect(await violations(page)).toEqual([]);

  // An address that fits nobody leads, on Enter, to the form for a new contact, with the address
  // already filled in.
  await form.getByRole('searchbox').fill('nora@elsewhere.test');
  await page.keyboard.press('Enter');
  const contact = page.getByRole('dialog', { name: 'New contact' });
  await expect(contact.getByRole('textbox', { name: 'Email address' })).toHaveValue('nora@elsewhere.test');
  await contact.getByRole('textbox', { name: 'First name' }).fill('Nora');
  await page.keyboard.press('Enter');
  // The button to remove Nora shows that the new contact is chosen at once, without being ticked
  // in the list.
  await form.getByRole('button', { name: 'Remove Nora' }).waitFor();
  await form.getByRole('searchbox').fill('nora');
  await expect(form.getByRole('checkbox', { name: 'Nora' })).toContainText('Pending invitation');
  await form.getByRole('searchbox').fill('');
  await save();

  const admins = page.getByRole('button', { name: 'Edit company admins' });
  await admins.click();
  await form.getByRole('checkbox', { name: 'Ben Adeyami' }).click();
  await save();
  await expect(card('Company Admins')).toContainText('ben@sample.test');

  await page.getByRole('button', { name: 'Back to the public page' }).click();
  // Loads the page anew, so that the cards show what was stored and not what the forms left
  // behind.
  await page.reload();
  await expect(card('Staff')).toContainText('Anna Wintermoor');
  await expect(card('Staff')).toContainText('nora@elsewhere.test');
  await expect(card('Company Admins')).toContainText('ben@sample.test');

  await card('Company Admins').getByRole('button', { name: 'Edit company admins' }).click();
  // Taking herself out brings only a hint, as Ben is still there. Without Ben nobody is left, and
  // saving is refused until Vera is chosen again.
  await form.getByRole('button', { name: 'Remove Vera Halloran' }).click();
  await expect(form.getByRole('status').filter({ hasText: 'You have taken yourself out' })).toBeVisible();
  await form.getByRole('button', { name: 'Remove Ben Adeyami' }).click();
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(form.getByRole('status').filter({ hasText: 'Please keep at least one person.' })).toBeVisible();
  await form.getByRole('checkbox', { name: 'Vera Halloran' }).click();
  await save();
  await expect(card('Company Admins')).not.toContainText('ben@sample.test');
});

test('An exhibitor’s page offers calls to those of its staff who take them', async ({ app, backend, page }) => {
  await app.signIn('anna');
  await app.open('/#/org/expo/vendor/sponsor/exhibitor0');
  const calls = page.getByRole('button', { name: /^Video call [VL]/ });
  // A list of patterns also fixes the number and the order of the buttons: exactly these two, Vera
  // first.
  await expect(calls).toHaveText([/Vera Halloran/, /Luca Jankovic/]);
  // Vera stops taking calls while Anna has the page open, and her button goes away without a
  // reload.
  await backend.post(accountApi.update, { isReachableVideo: false }, await backend.as('vera'));
  await expect(calls).toHaveText([/Luca Jankovic/]);
});

// Declares the test once for each device. The empty options leave the desktop with the defaults.
for (const [device, options] of Object.entries({ desktop: {}, phone }))
  test.describe(`On a ${device}`, () => {
    test.use(options);

    test('an admin of an exhibitor says who of those works there who say so', async ({ app, backend, page }) => {
      // Both join the event with its code and name the exhibitor as their employer, which leaves a
      // question for its admin to decide.
      for (const name of ['nina', 'dora'])
        await backend.post(
          orgProfileApi.join,
          { orgId: 'expo', auth: { conferenceCode: 'EXPO' }, vendors: ['exhibitor0'] },
          await backend.as(name),
        );
      await app.signIn('vera');
      await app.open('/#/ngx-form/exhibitor/expo/exhibitor0');
      const staff = page.locator('mv-vendor-card').filter({ has: page.getByRole('heading', { name: 'Staff', exact: true }) });
      await staff.getByRole('button', { name: 'Accept: Nina' }).waitFor();
      await staff.getByRole('button', { name: 'Accept: Nina' }).click();
      // Each person has a question of their own, so accepting Nina leaves the one about Dora.
      await expect(staff.getByText('Do they work here?')).toHaveCount(1);
      await staff.getByRole('button', { name: 'Decline: Dora' }).click();
      await expect(staff.getByText('Do they work here?')).toHaveCount(0);
      await expect(staff.getByText('Nina')).toBeVisible();
      await expect(staff.getByText('Dora')).toHaveCount(0);
    });
  });
