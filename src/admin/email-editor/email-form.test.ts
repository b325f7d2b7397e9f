/*
 * Tests that moving or removing sections leaves the right order, with the layout of a first
 * section on the one at the top and on no other. Each case starts from the same three sections and
 * compares their marked ids.
 */
import { Locale } from '@core/locale/locale.api';
import { EmailSectionTemplateKind, type PlainTextEmailSection } from '@repositories/email-template/email-section';
import { EmailForm } from './email-form';
import { newEmailSection, withLayout } from './sections/new-email-section';

const color = '#7a3e9d';
const look = { color, locale: Locale.EN_US };

/** The ids of the sections; the one with the layout of a first section is marked. */
function order({ content }: EmailForm): string[] {
  return content.sections.map((section) => {
    // Applying the first layout again changes nothing in a section that already has it, so equal
    // mjml means first.
    const isFirst = section.mjml === withLayout(section as PlainTextEmailSection, { color, isFirst: true }).mjml;
    return isFirst ? `*${section.sectionId}` : section.sectionId;
  });
}

it.each([
  ['moves a section down', (form: EmailForm) => form.move(1, 2, color), ['*a', 'c', 'b']],
  ['moves a section to the top, where it gets the layout of a first one', (form: EmailForm) => form.move(2, 0, color), ['*c', 'a', 'b']],
  ['moves the first section', (form: EmailForm) => form.move(0, 1, color), ['*b', 'a', 'c']],
  ['removes the first section', (form: EmailForm) => form.remove(0, color), ['*b', 'c']],
])('%s', (_what, change, expected) => {
  const form = new EmailForm();
  for (const [index, sectionId] of ['a', 'b', 'c'].entries())
    form.add({ ...newEmailSection(EmailSectionTemplateKind.DEFAULT, { ...look, isFirst: index === 0 }), sectionId });
  // Adding sections has changed the form, so it is reset here; dirty at the end then comes from
  // the tested change.
  form.group.markAsPristine();
  const edited = vi.fn();
  form.group.valueChanges.subscribe(() => edited(order(form)));

  change(form);
  // A single emission means that listeners never see a half-done move, such as two sections with
  // the first layout.
  expect(edited).toHaveBeenCalledExactlyOnceWith(expected);
  expect(form.group.dirty).toBe(true);
});
