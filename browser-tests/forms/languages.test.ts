/*
 * Checks that saving a translated text loses no language, neither the typed ones nor those the
 * form leaves out. The source tree is searched for the control, so a file that starts to use it
 * fails the test until it has a row. While the forms are filled in, listeners on the page's
 * traffic collect each text under its English wording; after each save the collected text must
 * equal the old one with the typed languages laid over it.
 */
import { execFileSync } from 'node:child_process';
import type { TranslatedTextJson } from '../../src/core/locale/translated-text.api';
import { answersShown, expect, pendingRequests, test } from '../fixtures';
import { type FormRow, forms, openForm } from './forms';

const { anna, olga, vera, 'olga in the console': inConsole } = forms;
/**
 * Shared by several files below, which `Set` later reduces to one visit.
 */
const session: FormRow = { address: '/org/expo/admin/lecture/list', row: /Cold chains/ };
const email: FormRow = { address: '/org/expo/admin/email-campaigns/list', row: /Before you go on stage/ };

/** A form for every file with a control for translated text. */
const rows: Readonly<Record<string, FormRow>> = {
  'src/admin/card/card-fields.component.html': { address: '/agency/townway/none/events-overview', row: /Sample Expo/ },
  'src/admin/email-editor/basic-settings.component.html': email,
  'src/admin/email-editor/sections/plain-text-section.component.html': email,
  'src/admin/emails/built-in/email-editor.component.html': inConsole!['the text of an e-mail']!,
  'src/admin/exhibitors/dialog/vendor-form-dialog.component.html': { address: '/org/expo/admin/vendor/list', row: /Halvoro/ },
  'src/admin/lectures/form/basics/lecture-basics.component.html': session,
  'src/admin/lectures/form/parts/part-editor.component.ts': session,
  'src/admin/lectures/form/video/lecture-video.component.html': session,
  'src/admin/lectures/planning/panel/session-panel.component.html': inConsole!['a session on the planning table']!,
  'src/features/booth-meetings/roster/roster-settings.component.ts': {
    address: '/org/expo/booth-meetings/list/exhibitor0?eventType=EventType.BOOTH',
  },
  'src/features/exhibitors/edit/profile/description-form.component.ts': vera!["an exhibitor's description"]!,
  'src/features/exhibitors/edit/profile/header-form.component.ts': vera!["an exhibitor's name"]!,
  'src/features/exhibitors/shared/contact-form/contact-fields.component.html': vera!["an exhibitor's address"]!,
  'src/features/news/editor/post-form.component.html': olga!['a post']!,
  'src/features/onboarding/steps/person/speaker-bio.component.ts': {
    address: '/onboarding?orgId=expo&only=PROFILE',
    press: ['Save'],
    field: /^Biography/,
  },
  'src/features/products/shared/form/product-form.component.html': olga!['a product']!,
  'src/features/unconference/schedule/propose/propose-session.component.html': anna!['a proposed session']!,
  'src/ui-kit/media-edit/document-controls.component.html': vera!['the title of a document']!,
};

test('every form keeps what was typed in each language, and what it does not show', async ({ app, backend, page }) => {
  const files = execFileSync('grep', ['-rl', '<kiv-i18n-lib-translated', 'src', '--exclude-dir=debug', '--exclude-dir=translated-text']);
  // Only the found files are sorted, so the rows must be written in that same order.
  expect(files.toString().trim().split('\n').sort(), 'each has a row').toEqual(Object.keys(rows));

  /** What the app has received and sent last, by the English text. */
  const texts = new Map<string, TranslatedTextJson>();
  // The reviver sees every nested value, so texts are found at any depth. A later one with the
  // same English text replaces the earlier.
  const read = (json: string | null) =>
    JSON.parse(json ?? '{}', (_, value) => {
      if (value?.EN_US) texts.set(value.EN_US, value);
      return value;
    });
  page.on('request', (request) => request.url().includes('/api/') && read(request.postData()));
  page.on(
    'response',
    async (response) => /json/.test(response.headers()['content-type'] ?? '') && read(await response.text().catch(() => null)),
  );

  // The event had German before, and has texts in it.
  await backend.control('change', { kind: 'event', id: 'expo', fields: { locales: ['EN_US', 'FR_FR'] } });
  // One sign-in has to reach all rows, including those of the agency, which `forms` lists under
  // agnes.
  await backend.control('change', { kind: 'agency', id: 'townway', fields: { admins: ['olga'] } });
  await backend.control('change', { kind: 'person', id: 'expo-olgaPrf', fields: { isSpeaker: true } });
  const pending = pendingRequests(page);
  await app.signIn('olga');

  // Runs on through all forms, so no two typed texts are alike and `texts` cannot confuse them.
  // Two controls in the first form get the numbers 1 and 2, each number shared by both languages.
  let count = 0;
  // Compares by identity: rows that reuse one object, such as `email`, are visited once.
  for (const form of new Set(Object.values(rows)))
    await test.step(`${form.address} ${form.press?.join() ?? ''}`, async () => {
      await openForm(app, form);
      const controls = await page
        .locator('kiv-i18n-lib-translated-text-input, kiv-i18n-lib-translated-textarea')
        .filter({ has: page.locator(':enabled'), visible: true })
        .all();
      // `all` does not wait and may return nothing, and the comparison of two empty lists below
      // would pass.
      expect(controls.length).toBeGreaterThan(0);
      // The old English texts, which are the keys to the old translations.
      const before = await Promise.all(controls.map((it) => it.getByRole('textbox').first().inputValue()));
      // Some of them take only addresses.
      const typed = controls.map(() => ({ EN_US: `https://en.test/${++count}`, FR_FR: `https://fr.test/${count}` }));
      // A form shows either one box per control with a radio to switch languages, or a box for
      // each language side by side. In the first case the box is always number 0, in the second it
      // is number `i`.
      for (const [i, locale] of (['EN_US', 'FR_FR'] as const).entries()) {
        const language = page.getByRole('radio', { name: ['English', 'Français'][i], exact: true });
        const isAlone = await language.isVisible();
        if (isAlone) await language.click();
        // Waits for the switch to take effect, or the text could land in the language shown
        // before.
        if (isAlone) await expect(controls[0]!.getByRole('textbox')).toHaveValue(i ? '' : before[0]!);
        for (const [index, control] of controls.entries())
          await control
            .getByRole('textbox')
            .nth(isAlone ? 0 : i)
            .fill(typed[index]![locale]);
      }
      const save = page.getByRole('button', { name: /^(Save|Update|Propose)$/ }).filter({ visible: true });
      if (await save.count()) await save.last().click(); // else it saves by itself
      // Retried, as requests and answers come in later. An old text with a third language must
      // return with that language intact; where there was no old text, just the two typed ones are
      // expected.
      await expect(() =>
        expect(typed.map(({ EN_US }) => texts.get(EN_US))).toEqual(typed.map((text, i) => ({ ...texts.get(before[i]!), ...text }))),
      ).toPass();
      await answersShown(page, pending); // else the form would ask what becomes of its changes
    });
});
