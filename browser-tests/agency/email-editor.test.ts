/*
 * Drives the e-mail editor of an agency in a real browser against the sample backend. openEditor
 * brings each test to the open dialog and returns lazy locators for the form, the preview frame
 * and Save. The tests then type into the form, wait for the preview to follow, and compare what
 * the backend has received with what was typed. Failures and delays are announced to the backend
 * before the step that sends the request, as the next matching request uses them up.
 */
import type { Page } from '@playwright/test';
import { agencyEmailTemplateApi, orgEmailApi } from '../../src/repositories/email-template/email-template.api';
import { violations } from '../accessibility';
import { type App, expect, phone, test } from '../fixtures';

// The backend needs it for its first preview. On a busy machine it loads for longer than the app waits for an answer.
test.beforeAll(() => import('mjml'));

/**
 * Local storage belongs to the origin of the page, so the sign-in, which brings the page to the
 * app, has to come before the feature is switched on. The caller's open function runs last, when
 * the grid is there, and decides whether a new or a stored template is edited.
 */
async function openEditor(app: App, page: Page, open: () => Promise<void>) {
  await app.signIn('agnes');
  await page.evaluate(() => localStorage.setItem('Mivora-features', 'emailTemplateView'));
  await app.open('/#/agency/townway/none/email-template-grid');
  await open();
  // The pattern covers both titles of the dialog, so the same locator serves new and stored
  // templates. Nothing is looked up here: a locator searches again at each use, which is why the
  // tests can close the editor, open it again and go on with the same constants.
  const editor = page.getByRole('dialog', { name: /^Edit Email:|^New template/ });
  const email = editor.locator('iframe').last().contentFrame();
  return { editor, email, save: editor.getByRole('button', { name: 'Save' }) };
}

test('an agency designs an e-mail beside its preview', async ({ app, backend, page }) => {
  const create = () => page.getByRole('button', { name: 'New template' }).click();
  const { editor, email, save } = await openEditor(app, page, create);
  // Saving an empty form has to move the focus to the name that is missing. The typing below goes
  // to whatever has the focus, so it relies on this.
  await save.click();
  await expect(editor.getByLabel('Template name')).toBeFocused();
  await page.keyboard.type('Parking');
  await editor.getByLabel('Subject (English)', { exact: true }).fill('Parking at {event_name}');
  await expect(editor.getByText('Parking at Sample Expo')).toBeVisible();

  // Finds a section by its current position, not by its identity. After a move or a deletion, the
  // same number stands for another section.
  const section = (number: number) => editor.getByRole('group', { name: `Section ${number}` });
  for (const [index, layout] of ['Picture above the title', 'Two columns below the title', 'Picture on the left, two buttons'].entries()) {
    const number = index + 1;
    await editor.getByRole('button', { name: 'Add section' }).click();
    await page.getByRole('button', { name: layout }).click();
    await expect(section(number)).toBeFocused();
    const title = section(number).getByLabel('Title (English)', { exact: true });
    // The title is typed key by key, so that previews can arrive between two keys. None of them
    // may take the focus away or reset the text. In the first round, “Car park 1 for {first_name}”
    // becomes “Car park 1 for Agnes” in the preview, while the field keeps the focus.
    await title.fill('');
    await title.pressSequentially(`Car park ${number} for {first_name}`, { delay: 20 });
    await expect(email.getByText(`Car park ${number} for Agnes`)).toBeVisible();
    await expect(title).toBeFocused();
  }
  expect(await violations(page)).toEqual([]);

  // Only section 2 gets a German title. The checks of the order below depend on this, since the
  // other sections go on showing their English one in the German preview.
  const german = section(2).getByLabel('Title (German)', { exact: true });
  await german.fill('Parkhaus {wrong}');
  await expect(section(2).getByText('DE Unknown variable name: wrong')).toBeVisible();
  await german.fill('Parkhaus');
  await expect(section(2).getByText('Unknown variable name')).toBeHidden();
  await editor.getByRole('combobox', { name: 'Preview language' }).click();
  await page.getByRole('option', { name: 'German' }).click();
  await expect(email.getByText('Parkhaus')).toBeVisible();
  await editor.getByRole('radio', { name: 'Mobile' }).click();
  // A bounding box is measured once, without waiting, so the poll repeats it until the frame has
  // taken its narrow width. While there is no box, the value is undefined and the poll goes on.
  await expect.poll(async () => (await editor.locator('iframe').last().boundingBox())?.width).toBeLessThan(376);

  const boxes = editor.locator('kiv-email-editor-lib-preview-iframe');
  await boxes.getByRole('button', { name: 'Section 3', exact: true }).click();
  await expect(section(3)).toBeFocused();
  // With the sections named after their titles, the order goes from 1, 2, 3 to 1, 3, 2 and then to
  // 3, 1, 2. Section 2 is now the one titled “Car park 1”, and deleting it leaves 3, 2. In German,
  // these read “Car park 3 for Agnes”, which has no translation, and “Parkhaus”.
  await boxes.getByRole('button', { name: 'Move Section 3 up' }).click();
  await boxes.getByRole('button', { name: 'Move Section 2 up' }).click();
  await boxes.getByRole('button', { name: 'Section 2', exact: true }).click();
  await boxes.getByRole('button', { name: 'Delete Section 2' }).click();
  await page.getByRole('dialog', { name: 'Delete Section 2?' }).getByRole('button', { name: 'Delete' }).click();
  const titles = email.getByText(/^(Car park \d|Parkhaus)/);
  await expect(titles).toHaveText(['Car park 3 for Agnes', 'Parkhaus']);

  await editor.getByRole('button', { name: 'Send me a sample' }).click();
  await expect(editor.getByText('Sample sent to agnes@sample.test')).toBeVisible();
  // The template has not been saved yet, so the sample has to be made from what the form holds,
  // with the variables filled in.
  expect(await backend.newestMail()).toMatchObject({ to: 'agnes@sample.test', subject: 'Parking at Sample Expo' });

  // The delay keeps the first request under way while the second click of the double click
  // arrives. Without it, the first could be answered too early to show that only one template is
  // created.
  await backend.control('fail', { path: agencyEmailTemplateApi.create.url, delay: 500 });
  await save.dblclick();
  await expect(editor).toBeHidden();
  expect(await backend.calls(agencyEmailTemplateApi.create)).toHaveLength(1);

  await page.getByRole('row', { name: 'Parking' }).click();
  // The editor opens with the English preview again, so the section that read “Parkhaus” shows its
  // English title. The order shows that the moves and the deletion were stored.
  await expect(titles).toHaveText(['Car park 3 for Agnes', 'Car park 2 for Agnes']);
  await editor.getByRole('button', { name: 'Cancel' }).click();
  await expect(editor).toBeHidden();
});

test('the editor says what has failed, and keeps what was typed', async ({ app, backend, page }) => {
  // Both the image's error handler and the script would rename the page around the preview if they
  // ran. The title is checked once “Hello” is visible, because only then has this content been
  // rendered.
  const text = '<img src="/none" onerror="parent.document.title = 1"><script>parent.document.title = 2</script>Hello';
  const mjml = `<mj-section><mj-column><mj-text>${text}</mj-text></mj-column></mj-section>`;
  const sections = [{ sectionType: 'MjmlEmailSection', sectionId: 'a', mjml }];
  await backend.control('change', { kind: 'emailTemplate', id: 'welcome', fields: { sections } });
  // Refuses one request to the given path. The next one gets through, so each step below can first
  // show the message and then succeed with the same input.
  const fail = ({ url }: { readonly url: string }) => backend.control('fail', { path: url, reason: 'FORBIDDEN' });
  // The number is high so that repeated requests fail as well, and the message stays until the
  // test itself tries again.
  await backend.control('fail', { path: agencyEmailTemplateApi.read.url, status: 500, times: 1000 });
  const row = page.getByRole('row', { name: 'Welcome to an event' });
  const { editor, email, save } = await openEditor(app, page, () => row.click());
  await expect(editor.getByText('The template could not be loaded.')).toBeVisible();
  await expect(save).toBeHidden();
  await app.tryAgain(agencyEmailTemplateApi.read, editor);
  await expect(email.getByText('Hello')).toBeVisible();
  expect(await page.title()).toContain('Mivora');

  const subject = editor.getByLabel('Subject (English)', { exact: true });
  await fail(orgEmailApi.preview);
  await subject.fill('Good morning');
  await editor.getByRole('button', { name: 'Try again' }).click();
  await expect(editor.getByText('Good morning')).toBeVisible();

  // This gives the same three nested elements around “Coffee is ready”. Typing it key by key leads
  // through unfinished markup, after which the preview still has to arrive at the complete text.
  const typed = mjml.replace(text, 'Coffee is ready');
  await editor.getByLabel('Mjml Input').fill('');
  await editor.getByLabel('Mjml Input').pressSequentially(typed);
  await expect(email.getByText('Coffee is ready', { exact: true })).toBeVisible();

  await fail(orgEmailApi.sendSample);
  await editor.getByRole('button', { name: 'Send me a sample' }).click();
  await expect(editor.getByText('This is not possible, or you do not have permission.')).toBeVisible();
  await fail(agencyEmailTemplateApi.update);
  await save.click();
  await expect(editor.getByText('You do not have permission to change this')).toBeVisible();
  await page.keyboard.press('Escape');
  await editor.getByRole('button', { name: 'Close' }).click();
  const question = page.getByRole('dialog', { name: 'You have changed content of this form' });
  // Closing the question means to stay in the editor, with the typed subject untouched. Cancel
  // asks the same question again, and this time its Save stores the changes and closes both.
  await question.getByRole('button', { name: 'Close' }).click();
  await expect(subject).toHaveValue('Good morning');
  await editor.getByRole('button', { name: 'Cancel' }).click();
  await question.getByRole('button', { name: 'Save' }).click();
  await expect(editor).toBeHidden();
  // The last call is the one that got through after the refusal. It names only the changed fields,
  // but each of them as a whole: the German subject goes along although only the English one was
  // typed.
  expect((await backend.calls(agencyEmailTemplateApi.update)).at(-1)!.body).toEqual({
    ...{ agencyId: 'townway', emailId: 'welcome' },
    subjectLine: { EN_US: 'Good morning', DE_DE: 'Willkommen bei {event_name}' },
    sections: [{ ...sections[0], mjml: typed }],
  });
});

test('a section that is added before the first preview comes into view with its fields', async ({ app, backend, page }) => {
  const { editor } = await openEditor(app, page, async () => {
    // Slows the previews down just before the editor opens, so that the section is added while
    // none has arrived. Set any later, the first preview could already be there.
    await backend.control('fail', { path: orgEmailApi.preview.url, delay: 2000, times: 2 });
    await page.getByRole('button', { name: 'New template' }).click();
  });
  await editor.getByRole('button', { name: 'Add section' }).click();
  await page.getByRole('button', { name: 'Picture below the title' }).click();
  await expect(editor.getByRole('group', { name: 'Section 1' })).toBeFocused();
  // This can hold only after the delayed preview has come, and shows that the section chosen
  // before is marked in it.
  await expect(editor.getByRole('button', { name: 'Section 1', exact: true }).first()).toHaveAttribute('aria-current', 'true');
});

test('the layouts of sections fit into low windows', async ({ app, page }) => {
  const { editor } = await openEditor(app, page, () => page.getByRole('button', { name: 'New template' }).click());
  for (const [width, height] of [
    [1440, 780],
    [1366, 650],
    [1024, 768],
  ] as const) {
    // The size changes while the dialog of layouts is closed, so each round opens it anew at that
    // size. It is closed without a choice, which leaves the template without sections for the next
    // round. A ratio of 1 demands that the whole heading is visible.
    await page.setViewportSize({ width, height });
    await editor.getByRole('button', { name: 'Add section' }).click();
    const layouts = page.getByRole('dialog', { name: 'Choose a layout' });
    await expect(layouts.getByRole('heading')).toBeInViewport({ ratio: 1 });
    await layouts.getByRole('button', { name: 'Close' }).click();
    await expect(layouts).toBeHidden();
  }
});

test.describe('on a phone', () => {
  test.use(phone);

  test('the preview stands below the form, and leads to the fields of a section', async ({ app, page }) => {
    const open = () => page.getByRole('row', { name: 'Welcome to an event' }).click();
    const { editor } = await openEditor(app, page, open);
    await editor.getByRole('button', { name: 'Add section' }).click();
    await page.getByRole('button', { name: 'Picture below the title' }).click();
    // The pattern is tied to the start of the name, which leaves out buttons such as “Move Section
    // 2 up”. The count therefore equals the number of sections: two of the template and the added
    // one.
    const sections = editor.locator('kiv-email-editor-lib-preview-iframe').getByRole('button', { name: /^Section/ });
    await expect(sections).toHaveCount(3);
    // Positions count from zero, so this is the button of Section 2.
    await sections.nth(1).click();
    await expect(editor.getByRole('group', { name: 'Section 2' })).toBeFocused();
    // The right edge is the left one plus the width: 300 and 80 would give 380 and pass, 320 and
    // 80 would not.
    const { x, width } = (await editor.getByRole('button', { name: 'Save' }).boundingBox())!;
    expect(x + width).toBeLessThan(390);
  });
});
