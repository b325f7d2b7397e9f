/*
 * Checks that people from a phone's address book can be invited to a group and to an event.
 * `inPhoneApp` makes the page believe that it runs inside the phone app and gives it an address
 * book that refuses the first read after each load. The test goes through declining, allowing,
 * failing and trying again, then looks at the request that creates the group. An address typed by
 * hand and a reload follow.
 */
import { contactApi } from '../../src/repositories/contact/contact.api';
import { groupApi } from '../../src/repositories/group/group.api';
import { violations } from '../accessibility';
import { type App, expect, phone, test } from '../fixtures';

const people = [
  { name: { givenName: 'Lena', familyName: 'Quist' }, emails: [{ value: 'lena@depot.test' }] },
  { name: { givenName: 'Benny', familyName: 'Adeyami' }, emails: [{ value: 'ben@sample.test' }] },
  { name: { givenName: 'Vera', familyName: 'from Quayline' }, emails: [{ value: 'vera@sample.test' }] },
];

/** Runs the page in the phone app, whose address book cannot be read at the first attempt. */
async function inPhoneApp({ page }: App): Promise<void> {
  // The route and the script below take effect from the next load, so this function has to run
  // before the page is opened. In the replacement, `$&` puts the matched text back, so the
  // attribute is added and nothing is lost.
  await page.route('/', async (route) => {
    const response = await route.fetch();
    const body = (await response.text()).replace('name="application-name"', '$& data-mivora-target="android"');
    await route.fulfill({ response, body });
  });
  // The function is carried over into the page, where it cannot see variables of the test, so
  // `people` is passed as an argument. It runs again at each load, which sets `attempts` back to
  // 0.
  await page.addInitScript((people) => {
    let attempts = 0;
    const plugin = new Proxy({}, { get: () => () => Promise.resolve() });
    // `attempts++` yields the old value: 0 rejects the first call, and 1 or more lets later calls
    // succeed.
    const contacts = { findAll: () => (attempts++ ? Promise.resolve(people) : Promise.reject(new Error('refused'))) };
    // A name that the target lacks falls back to `plugin`, whose properties are all functions with
    // a resolved promise. Code that asks for some other plugin thus carries on.
    const shell = new Proxy({ platform: 'android', contacts }, { get: (target, name) => Reflect.get(target, name) ?? plugin });
    Object.assign(window, { mivoraShell: shell });
    // The event is repeated because a single one could be over before the page listens for it.
    setInterval(() => document.dispatchEvent(new Event('deviceready')), 100);
  }, people);
}

test.use(phone);

test("people in the phone's address book are chosen once the user lets the app read it", async ({ app, backend, page }) => {
  // Only who has the user in their own address book is recognised by their e-mail address.
  const anna = { accountId: null, email: 'anna@sample.test', firstName: '', lastName: '', source: 'MIVORA' } as const;
  await backend.post(contactApi.manage, { contacts: { add: [anna], remove: [] } }, await backend.as('vera'));
  await app.signIn('anna');
  await inPhoneApp(app);
  await app.open('/#/create-group/members');
  const load = page.getByRole('button', { name: 'Load device contacts' });
  const permissions = page.getByRole('dialog', { name: 'Access permissions' });
  await load.tap();
  expect(await violations(page)).toEqual([]);
  // Declining must not touch the address book. A read here would use up the one refusal, and the
  // alert expected after allowing would not come.
  await permissions.getByRole('button', { name: 'Cancel' }).tap();
  await expect(page.getByRole('alert')).toBeHidden();
  await load.tap();
  await permissions.getByRole('switch', { name: 'Compare my contacts' }).tap();
  await permissions.getByRole('button', { name: 'OK' }).tap();
  await expect(page.getByRole('alert')).toContainText('could not be read');
  // The permission is kept after the failed read, so this tap leads to the people without another
  // question.
  await load.tap();
  await expect(load).toBeHidden();

  const next = page.getByRole('banner').getByRole('button', { name: 'Next' });
  await expect(next).toBeDisabled();
  for (const name of ['Lena Quist', 'Benny Adeyami', 'Vera from Quayline']) {
    await page.getByRole('searchbox').fill(name);
    await page.getByRole('checkbox', { name }).tap();
  }
  await next.tap();
  await page.getByRole('textbox', { name: 'Name' }).fill('Depot');
  await page.getByRole('button', { name: 'Create' }).tap();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Depot');
  const [creation] = await backend.calls(groupApi.create);
  // `toMatchObject` compares arrays by length and order, so exactly these three are invited, in
  // the order of choosing. Two are recognised by their address and sent as accounts; the third
  // stays an e-mail address.
  expect(creation?.body).toMatchObject({
    participants: [
      { accountId: null, email: 'lena@depot.test', firstName: 'Lena', source: 'PHONE' },
      { accountId: 'ben' },
      { accountId: 'vera' },
    ],
  });

  await app.open('/#/create-event/chat/PAIR-anna-ben');
  await page.getByLabel('Subject').fill('Charging at the depot');
  const send = page.getByRole('banner').getByRole('button', { name: 'Send' });
  await expect(send).toBeEnabled();
  const field = page.getByRole('combobox', { name: 'Participants' });
  // The address comes to 82 characters, enough to push a chip beyond the edge of a narrow screen
  // if it were not kept in bounds.
  const address = `nora.of.the.night.table@${'harbour-'.repeat(6)}depot.test`;
  await field.fill(address);
  // Text that has been typed but not chosen blocks sending, so an address cannot be left out
  // unnoticed.
  await expect(send).toBeDisabled();
  await page.getByRole('option', { name: address }).tap();
  const added = page.getByRole('row', { name: address });
  await expect(added).toBeVisible();
  expect(await added.evaluate((chip) => chip.getBoundingClientRect().right)).toBeLessThan(390);
  await expect(field).toHaveValue('');
  await expect(send).toBeEnabled();

  await page.reload();
  await load.tap();
  // The reload has started the count of attempts afresh, so the first read fails again, though the
  // permission is not asked for a second time.
  await expect(page.getByRole('alert')).toContainText('could not be read');
  expect(await violations(page)).toEqual([]);
  await load.tap();
  await expect(load).toBeHidden();
  await field.fill('lena');
  await expect(page.getByRole('option', { name: 'Lena Quist' })).toBeVisible();
});
