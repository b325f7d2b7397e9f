/*
 * Checks an e-mail before it goes out and words the first obstacle found. The checks run in a
 * fixed order: some content, a subject, sample texts left in a section, then errors. Both helpers
 * walk the fields that sectionFields lists for the template of a section, so a text that the
 * template has no field for has no say.
 */
import type { EmailSection } from '@repositories/email-template/email-section';
import type { EmailTemplateSource } from '@repositories/email-template/email-template.service';
import { sectionName } from '../email-editor/section-name';
import { sampleTexts } from '../email-editor/sections/new-email-section';
import { sectionFields } from '../email-editor/sections/section-fields';

/** Why an e-mail cannot go out as it is, in words; undefined if it can. */
export function whyUnfinished({
  isError,
  subjectLineSource,
  sections,
}: Pick<EmailTemplateSource, 'isError' | 'subjectLineSource' | 'sections'>): string | undefined {
  // On an empty list some() is false, so an e-mail without sections ends here, too.
  if (!sections.some(hasContent)) return $localize`:@@org_admin.unfinished_email.empty:It is empty. Please add a section with a text.`;
  if (subjectLineSource.trim().isEmpty()) return $localize`:@@org_admin.unfinished_email.subject:It has no subject.`;
  // The index counts from 0, and sectionName turns it into what people read: 1 becomes “Section
  // 2”.
  for (const [index, section] of sections.entries()) {
    const sample = sampleTextIn(section);
    if (sample)
      return $localize`:@@org_admin.unfinished_email.sample:${sectionName(index)}:section: still has the sample text “${sample}:text:”. Please write your own, or delete it.`;
  }
  // Comes last, so that the more specific reasons above win over this general one.
  return isError ? $localize`:@@org_admin.unfinished_email.errors:It has errors. They are marked in the template.` : undefined;
}

function hasContent(section: EmailSection): boolean {
  // Raw markup counts as content as soon as it is more than white space.
  if (section.sectionType !== 'PlainTextEmailSection') return !!section.mjml.trim();
  return sectionFields(section.template)
    .flat(2)
    .some((field) => {
      const value = section[field.name];
      // Plain strings, such as the variable of a picture, count when they are not empty.
      // Translated texts are trimmed first, so a single space is no content.
      return typeof value === 'string' ? !!value : !value.trim().isEmpty();
    });
}

/** Buttons may say "Click me". */
function sampleTextIn(section: EmailSection): string | undefined {
  if (section.sectionType !== 'PlainTextEmailSection') return undefined;
  // Looks through all languages of each line and markdown field for an exact match with the sample
  // of that field, and returns the first. One changed letter is enough to make it the writer's own
  // text.
  return sectionFields(section.template)
    .flat(2)
    .flatMap((field) => (field.type === 'LINE' || field.type === 'MARKDOWN' ? [field.name] : []))
    .map((name) => Object.values(section[name].toJson()).find((text) => text === sampleTexts[name]))
    .find((text) => !!text);
}
