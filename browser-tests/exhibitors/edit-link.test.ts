/*
 * Follows the link by which an exhibitor's page is edited. In nearly all tests Olga has it sent,
 * the test takes it from the newest mail, and a tab opens it; the last one writes the waiting
 * entry straight into the backend. They differ in who holds the link: somebody without an account,
 * somebody logged in, a participant or an admin of the exhibitor. What is entered then waits until
 * Olga approves or rejects it through the update request, and the page has to tell its editor
 * which of these is the case.
 */
import { DAY } from '../../src/core/time/time-units';
import { vendorApi } from '../../src/repositories/vendor/vendor.api';
import { violations } from '../accessibility';
import { clock, expect, phone, test } from '../fixtures';

const orgId = 'expo';

// The keys become the names of the blocks. The empty options leave the desktop at the defaults,
// and the shorthand takes both key and options from phone.
for (const [device, options] of Object.entries({ desktop: {}, phone }))
  test.describe(`On a ${device}`, () => {
    test.use(options);

    test('whoever gets an edit link by e-mail changes the page of the exhibitor without an account, and in this tab alone', async ({
      app,
      backend,
      context,
      page,
    }) => {
      const vendorId = 'exhibitor1';
      // newestMail takes no recipient or id, so the request has to be finished, and no other mail
      // sent, before it is read.
      await backend.post(vendorApi.sendEditForm, { orgId, vendorId, recipients: ['office@quay.test'] }, await backend.as('olga'));
      const { link = '' } = await backend.newestMail();
      await app.open(link);
      const edit = page.getByRole('button', { name: 'Edit contact information' });
      await edit.click();
      await page.getByRole('textbox', { name: 'General phone number' }).fill('+49 421 555 0199');
      await page.getByRole('button', { name: 'Save' }).click();
      // The dialog closes once the change is saved; a reload before that could cut the request
      // off.
      await expect(page.getByRole('dialog')).toHaveCount(0);

      // The tab has to stay in the editing page after a reload, so the access may not live in the
      // memory of the page alone.
      await page.reload();
      await expect(page).toHaveURL(/ngx-form\/exhibitor\/expo\/exhibitor1/);
      await expect(page.getByText('+49 421 555 0199')).toBeVisible();
      // A tab in the same context shares cookies and local storage. If the access by the link were
      // kept there, this tab would have it too and not greet with Welcome.
      const next = await context.newPage();
      await next.goto('/');
      await expect(next.getByRole('heading', { name: 'Welcome' })).toBeVisible();
    });
  });

test('what was typed when the edit link expired is saved by a new one', async ({ app, backend, context, page }) => {
  // Sends a new mail at each call and returns its link: once for the start, and again after the
  // first link has expired.
  const newLink = async () => {
    const request = { orgId, vendorId: 'exhibitor1', recipients: ['office@quay.test'] };
    await backend.post(vendorApi.sendEditForm, request, await backend.as('olga'));
    return (await backend.newestMail()).link!;
  };
  await app.open(await newLink());
  await page.getByRole('button', { name: 'Edit contact information' }).click();
  // Typed while the link is still valid, so that there is something unsaved when it expires.
  await page.getByRole('textbox', { name: 'General phone number' }).fill('+49 421 555 0199');
  // Moves the clock of the fixtures, not the one of the page. After 31 days the link has expired,
  // and the next request to save is refused.
  clock.set(clock.now() + 31 * DAY);
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('dialog', { name: 'You have been logged out' })).toContainText('ask the organiser for a new one');
  // Closes the message only; what was typed has to outlast it.
  await page.keyboard.press('Escape');
  const tab = await context.newPage();
  await tab.goto(await newLink());
  // Shows that the new link was accepted, which is what the first tab is waiting for.
  await tab.getByRole('button', { name: 'Edit contact information' }).waitFor();
  // Nobody presses Save again in the first tab: the new link in the other tab has to be enough for
  // the pending change to be saved and the dialog to close.
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(page.getByText('+49 421 555 0199')).toBeVisible();
});

test('who is logged in finds the login as it was after editing by a link, and in other tabs meanwhile', async ({
  app,
  backend,
  context,
  page,
}) => {
  const request = { orgId, vendorId: 'exhibitor1', recipients: ['office@quay.test'] };
  await backend.post(vendorApi.sendEditForm, request, await backend.as('olga'));
  await app.signIn('anna');
  await app.open((await backend.newestMail()).link);
  await page.getByRole('button', { name: 'Edit contact information' }).waitFor();

  const tab = await context.newPage();
  // While the first tab edits by the link, this one has to show Anna's login, which the link must
  // leave alone.
  await tab.goto('/');
  await expect(tab.getByRole('button', { name: 'Open settings popup' })).toBeVisible();
  await page.getByRole('button', { name: 'Done' }).click();
  const end = page.getByRole('dialog', { name: 'Finish editing?' });
  // Nothing waits for approval here, since nothing was entered. Where something does, the dialog
  // says so, as a later test checks.
  await expect(end).toContainText('Everything is saved. To go on later, open the link in your email again.');
  await end.getByRole('button', { name: 'Finish editing' }).click();
  // The tab that was editing is back in Anna's login without her signing in again.
  await expect(app.userButton).toBeVisible();
  // The end of editing must not reach the other tab, for instance as a message that she has been
  // logged out.
  await expect(tab.getByRole('dialog')).toHaveCount(0);
});

test('each tab edits by its own link, and any other link is opened with the login', async ({ app, backend, context, page }) => {
  // Has a link sent for one exhibitor, opens it in the given tab and waits until it can be edited
  // there.
  const open = async (tab: typeof page, vendorId: string) => {
    await backend.post(vendorApi.sendEditForm, { orgId, vendorId, recipients: ['office@quay.test'] }, await backend.as('olga'));
    await tab.goto((await backend.newestMail()).link!);
    await tab.getByRole('button', { name: 'Edit contact information' }).waitFor();
  };
  await app.signIn('anna');
  await open(page, 'exhibitor1');
  // Opened before the first tab saves. If the tabs shared one link, that save would go out with
  // the link for exhibitor2.
  await open(await context.newPage(), 'exhibitor2');
  await page.getByRole('button', { name: 'Edit contact information' }).click();
  await page.getByRole('textbox', { name: 'General phone number' }).fill('+49 421 555 0199');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('+49 421 555 0199')).toBeVisible();

  // The path names ben, yet the heading has to name Anna: this tab drops the edit link it used
  // before and opens the new link with her login.
  await app.open('/#/link-auth/ben/secret/PAIR_CHAT/anna');
  await expect(page.getByRole('heading', { name: 'you are logged in as anna@sample.test' })).toBeVisible();
});

test('the page behind an edit link speaks the language of the exhibitor, also where the browser does not keep it', async ({
  app,
  backend,
  page,
}) => {
  // Runs before the scripts of the page at each load, so the app meets the changed setItem from
  // the start.
  await page.addInitScript(() => {
    const { setItem } = Storage.prototype;
    Storage.prototype.setItem = function (key, text) {
      // Only the language fails to be stored, as if the storage were full. Other keys go to the
      // original function, with this passed on so that it writes to the storage it was called on.
      if (key === 'Mivora-locale') throw new DOMException('full', 'QuotaExceededError');
      setItem.call(this, key, text);
    };
  });
  const [vendorId, olga] = ['exhibitor1', await backend.as('olga')];
  await backend.control('change', { kind: 'exhibitor', id: vendorId, fields: { locale: 'DE_DE' } });
  await backend.post(vendorApi.sendEditForm, { orgId, vendorId, recipients: ['office@quay.test'] }, olga);
  await app.open((await backend.newestMail()).link);
  // The label is German, so the page has taken the language from the exhibitor without being able
  // to store it.
  await expect(page.getByRole('combobox', { name: 'Sprache' })).toBeVisible();
});

test('a company that has only its link knows what waits for approval and what was rejected, and is its own contact', async ({
  app,
  backend,
  page,
}) => {
  const [vendorId, olga] = ['exhibitor1', await backend.as('olga')];
  await backend.control('change', { kind: 'exhibitor', id: vendorId, fields: { locale: 'DE_DE' } });
  await backend.post(vendorApi.sendEditForm, { orgId, vendorId, recipients: ['office@quay.test'] }, olga);
  await app.open((await backend.newestMail()).link);
  // The page starts in German because of the exhibitor's locale; the locators below need the
  // English texts.
  await page.getByRole('combobox', { name: 'Sprache' }).selectOption('English');
  await expect(page.getByRole('banner')).toContainText('Sample Expo');

  await page.getByRole('button', { name: 'Edit contact information' }).click();
  await page.getByRole('textbox', { name: 'General phone number' }).fill('+49 421 555 0199');
  await page.getByRole('button', { name: 'Save' }).click();
  const waiting = page.getByText('Visitors see this once the organiser has approved it: General phone number');
  await expect(waiting).toBeVisible();
  expect(await violations(page)).toEqual([]);

  // What was entered can be taken back, and what visitors see can be changed, but not removed.
  const save = async (field: string, text: string, { isRemoved }: { readonly isRemoved: boolean }) => {
    await page.getByRole('button', { name: 'Edit contact information' }).click();
    await page.getByRole('textbox', { name: field }).fill(text);
    await expect(page.getByText(`Only the organiser can remove this. Please ask them: ${field}`)).toHaveCount(isRemoved ? 1 : 0);
    await page.getByRole('button', { name: 'Save' }).click();
    await expect(page.getByRole('dialog')).toHaveCount(0);
  };
  await save('General phone number', '', { isRemoved: false });
  // With the number taken back nothing waits any more, so the whole note has to go and not just
  // its text.
  await expect(page.locator('mv-approval-note section')).toHaveCount(0);
  await save('Website', '', { isRemoved: true });
  // Entered again so that something waits when Done is clicked; otherwise the dialog would not
  // mention the organiser.
  await save('General phone number', '+49 421 555 0199', { isRemoved: false });
  await expect(waiting).toBeVisible();
  await page.getByRole('button', { name: 'Done' }).click();
  const end = page.getByRole('dialog', { name: 'Finish editing?' });
  await expect(end).toContainText('The organiser still has to approve some of it.');
  // Stays in the editing page, which the steps below still need.
  await end.getByRole('button', { name: 'Keep editing' }).click();

  await page.getByRole('button', { name: 'Edit staff' }).click();
  // The address that the link was sent to is offered as a contact, although no account belongs to
  // it yet.
  await page.getByRole('checkbox', { name: 'office@quay.test' }).click();
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(page.getByText('Not joined yet')).toBeVisible();
  await expect.poll(async () => (await backend.newestMail()).to).toBe('office@quay.test');

  const editAuthor = { accountId: 'olga', isOrganiser: true };
  // Rejects what was entered: discardForm drops the waiting form, and no phone number is sent
  // along that would be taken over.
  await backend.post(vendorApi.update, { orgId, vendorId, editAuthor, discardForm: true }, olga);
  await page.reload();
  const rejected = page.locator('mv-approval-note', { hasText: 'did not accept this' });
  await expect(rejected).toContainText('+49 421 555 0199');
  await expect(waiting).toHaveCount(0);
  // Confirms the rejection, after which the note must not come back.
  await rejected.getByRole('button', { name: 'OK' }).click();
  await expect(rejected).toHaveCount(0);
});

test('a participant who has the link edits on the page in the event, and knows there what waits and what was rejected', async ({
  app,
  backend,
  page,
}) => {
  const [vendorId, olga] = ['exhibitor1', await backend.as('olga')];
  // Goes to the address of Anna's own account, and she is logged in when she opens it.
  await backend.post(vendorApi.sendEditForm, { orgId, vendorId, recipients: ['anna@sample.test'] }, olga);
  await app.signIn('anna');
  await app.open((await backend.newestMail()).link);
  await page.getByRole('button', { name: 'Edit contact information' }).click();
  // Unlike somebody without an account, she is taken to the page in the event and not kept in the
  // separate form.
  await expect(page).toHaveURL(/org\/expo\//);
  await page.getByRole('textbox', { name: 'General phone number' }).fill('+49 421 555 0199');
  await page.getByRole('button', { name: 'Save' }).click();
  const waiting = page.getByText('Visitors see this once the organiser has approved it: General phone number');
  await expect(waiting).toBeVisible();
  expect(await violations(page)).toEqual([]);

  // All that is for its admins alone would be refused.
  await expect(page.getByRole('heading', { name: 'Company Admins' })).toBeVisible();
  // Comes after the heading above is visible; on a page that is still loading, these absences
  // would prove nothing.
  for (const name of ['Current visitors', 'Partner meetings']) await expect(page.getByRole('heading', { name })).toHaveCount(0);
  for (const name of ['Edit company admins', 'Download lead list']) await expect(page.getByRole('button', { name })).toHaveCount(0);

  const editAuthor = { accountId: 'olga', isOrganiser: true };
  await backend.post(vendorApi.update, { orgId, vendorId, editAuthor, discardForm: true }, olga);
  // There is no reload here: the rejection has to reach the page while it is open.
  await expect(page.locator('mv-approval-note', { hasText: 'did not accept this' })).toContainText('+49 421 555 0199');
  await expect(waiting).toHaveCount(0);
});

test('a company reads that its page is not published for as long as visitors cannot find it', async ({ app, backend, page }) => {
  const [vendorId, olga, anna] = ['exhibitor1', await backend.as('olga'), await backend.as('anna')];
  const publish = (isPublished: boolean) => backend.control('change', { kind: 'exhibitor', id: vendorId, fields: { isPublished } });
  // Asks as Anna, a participant, whether the exhibitor can be read. The reply as a whole and the
  // entry for this id must both succeed; a missing entry would give undefined, which passes
  // neither check below.
  const found = async () => {
    const reply = await backend.post(vendorApi.read, { orgId, vendorIdList: [vendorId] }, anna);
    return reply.success && reply.vendorById[vendorId]?.success;
  };
  // Pretends that the user leaves the tab and returns, firing the event for each state. The
  // property has to be configurable, or the second round could not define it again with another
  // value.
  const comeBackToTab = () =>
    page.evaluate(() => {
      for (const value of ['hidden', 'visible']) {
        Object.defineProperty(document, 'visibilityState', { value, configurable: true });
        document.dispatchEvent(new Event('visibilitychange'));
      }
    });
  await publish(false);
  await backend.post(vendorApi.sendEditForm, { orgId, vendorId, recipients: ['office@quay.test'] }, olga);
  await app.open((await backend.newestMail()).link);
  await page.getByRole('button', { name: 'Edit contact information' }).click();
  const note = page.getByText('This page is not published yet');
  await expect(note).toBeVisible();
  await page.getByRole('textbox', { name: 'General phone number' }).fill('+49 421 555 0199');
  await page.getByRole('button', { name: 'Save' }).click();
  // The wording differs from that of a published page, which promises that visitors see the entry
  // once it is approved; here approval alone does not make it visible.
  await expect(page.getByText('The organiser still has to approve this: General phone number')).toBeVisible();
  expect(await violations(page)).toEqual([]);
  const editAuthor = { accountId: 'olga', isOrganiser: true };
  // Approves the entry: the number is sent as a value of the page, and discardForm clears the
  // waiting form in the same request.
  await backend.post(vendorApi.update, { orgId, vendorId, editAuthor, phone: '+49 421 555 0199', discardForm: true }, olga);
  // Returning to the tab has to be enough for the page to learn of the change; it is not reloaded.
  await comeBackToTab();
  await expect(page.locator('mv-approval-note section')).toHaveCount(0);
  // Approval and publication are separate: the entry no longer waits, but the page still cannot be
  // found by participants.
  await expect(note).toBeVisible();
  expect(await found()).toBe(false);

  await publish(true);
  await comeBackToTab();
  await expect(note).toHaveCount(0);
  expect(await found()).toBe(true);
});

test('an admin reads what was entered by the edit link and still waits, until they enter it themselves', async ({ app, backend, page }) => {
  // Stands for an entry made by link, with nina as its editor, so that the admin who opens the
  // page did not write it.
  const form = { phone: '+49 421 555 0199', editor: 'nina', mtime: 0 };
  await backend.control('change', { kind: 'exhibitor', id: 'exhibitor0', fields: { form, needsApproval: true } });
  await app.signIn('vera');
  await app.open('/#/org/expo/vendor/exhibitor/exhibitor0');
  const waiting = page.getByText('Entered by the edit link, and not approved by the organiser yet: General phone number');
  await expect(waiting).toBeVisible();
  expect(await violations(page)).toEqual([]);
  await page.getByRole('button', { name: 'Edit contact information' }).click();
  // Ends in 0100 where the waiting number ends in 0199, so the number shown afterwards can only be
  // the one the admin entered.
  await page.getByRole('textbox', { name: 'General phone number' }).fill('+49 421 555 0100');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('+49 421 555 0100')).toBeVisible();
  // What an admin enters replaces the waiting entry and does not wait for approval itself.
  await expect(waiting).toHaveCount(0);
});
