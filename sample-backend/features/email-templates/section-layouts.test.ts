/*
 * Checks the layouts that withLayout gives to each kind of section by converting them with MJML
 * and reading the order of their contents from the HTML. The slots and variables are not filled
 * in, so their names are still in the HTML and can be compared as one string. A table covers each
 * kind with nothing and with everything chosen; the other tests look at single buttons and at the
 * first section of an e-mail.
 */
import mjml2html from 'mjml';
import { newEmailSection, withLayout } from '../../../src/admin/email-editor/sections/new-email-section';
import { Locale } from '../../../src/core/locale/locale.api';
import { EmailSectionTemplateKind } from '../../../src/repositories/email-template/email-section';
import { expect, test } from '../../fixtures';

const look = { color: '#123456', isFirst: false };
const none = { imageVar: '', secondaryImageVar: '', buttonVar: '', secondaryButtonVar: '' };
/**
 * Four different names, so that a mixed-up picture or link shows in the result.
 */
const all = { imageVar: 'photo', secondaryImageVar: 'plan', buttonVar: 'start_url', secondaryButtonVar: 'shop_url' };

/** What the e-mail of a section has from top to bottom: texts, and the variables of pictures and links. */
async function contentsOf(kind: EmailSectionTemplateKind, chosen: Partial<typeof all>, isFirst = false) {
  const section = withLayout({ ...newEmailSection(kind, { ...look, locale: Locale.DE_DE }), ...chosen }, { ...look, isFirst });
  const { html, errors } = await mjml2html(`<mjml><mj-body>${section.mjml}</mj-body></mjml>`, { fonts: {} });
  // Stands in the helper, so each layout that a test asks for is also checked for MJML errors.
  expect(errors).toEqual([]);
  // Finds the name after src="{ or href="{ and the name after {{. So src="{photo}" followed by
  // {{title}} gives "photo title".
  return { html, contents: [...html.matchAll(/(?<=(?:src|href)="\{)\w+|(?<=\{\{)\w+/g)].join(' ') };
}

const { DEFAULT, TITLE_IMAGE, TWO_COLUMN, TWO_ASYMMETRIC, ...others } = EmailSectionTemplateKind;
const { LEFT_IMAGE_SINGLE, RIGHT_IMAGE_SINGLE, LEFT_IMAGE_TWO, RIGHT_IMAGE_TWO } = others;

// Kind, contents with nothing chosen, contents with everything chosen. The order matters:
// TWO_COLUMN has its button below both texts, TWO_ASYMMETRIC has it before secondaryBody.
for (const [kind, texts, everything] of [
  [DEFAULT, 'title body', 'photo title body start_url button'],
  [TITLE_IMAGE, 'title body', 'title photo body start_url button'],
  [TWO_COLUMN, 'title body secondaryBody', 'title photo body plan secondaryBody start_url button'],
  [TWO_ASYMMETRIC, 'title body secondaryBody', 'photo title body start_url button secondaryBody'],
  [LEFT_IMAGE_SINGLE, 'title body', 'photo title body start_url button'],
  [RIGHT_IMAGE_SINGLE, 'title body', 'title body start_url button photo'],
  [LEFT_IMAGE_TWO, 'title body', 'photo title body start_url button shop_url secondaryButton'],
  [RIGHT_IMAGE_TWO, 'title body', 'title body start_url button shop_url secondaryButton photo'],
] as const) {
  test(`a section is an e-mail without faults, with and without pictures and buttons: ${kind}`, async () => {
    expect((await contentsOf(kind, none)).contents).toBe(texts);
    expect((await contentsOf(kind, all)).contents).toBe(everything);
  });
}

test('of two buttons, the one that is chosen stands alone', async () => {
  for (const [chosen, contents] of [
    [{ buttonVar: 'start_url' }, 'title body start_url button'],
    [{ secondaryButtonVar: 'shop_url' }, 'title body shop_url secondaryButton'],
  ] as const)
    expect((await contentsOf(LEFT_IMAGE_TWO, chosen)).contents).toBe(contents);
});

test('three kinds look different as the first section of an e-mail', async () => {
  // Compares the whole HTML, as the difference may lie in the styles and not in the contents.
  const differs = async (kind: EmailSectionTemplateKind) => (await contentsOf(kind, all, true)).html !== (await contentsOf(kind, all)).html;
  // An async filter is not possible, as a promise is always truthy. Each kind becomes a list of
  // one or none, and flat() joins them in the order of the enum.
  const kinds = await Promise.all(EmailSectionTemplateKind.values.map(async (kind) => ((await differs(kind)) ? [kind] : [])));
  expect(kinds.flat()).toEqual([DEFAULT, TWO_COLUMN, TWO_ASYMMETRIC]);
});
