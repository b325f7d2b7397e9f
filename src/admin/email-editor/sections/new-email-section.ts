import type { Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import type { EmailSection, EmailSectionTemplateKind, PlainTextEmailSection } from '@repositories/email-template/email-section';
import { hasSlot } from './section-layouts';
import { type SectionLook, sectionMjml, withButtonColor } from './section-mjml';

/** What a new section says until the user has written something. */
export const sampleTexts = {
  title: 'Title',
  body: 'Lorem ipsum',
  secondaryBody: 'Second column',
  button: 'Click me',
  secondaryButton: 'Second button',
} as const;

/** A section with sample texts in `locale`, which should be the first one of the event or the agency. */
export function newEmailSection(
  kind: EmailSectionTemplateKind,
  { locale, ...look }: SectionLook & { readonly locale: Locale },
): PlainTextEmailSection {
  const text = (name: keyof typeof sampleTexts) => TranslatedText.makeSingle(locale, sampleTexts[name]);
  const section: PlainTextEmailSection = {
    sectionType: 'PlainTextEmailSection',
    sectionId: crypto.randomUUID(),
    template: {
      kind,
      hasSecondaryImage: hasSlot(kind, 'secondaryImageVar'),
      hasSecondaryButton: hasSlot(kind, 'buttonPair'),
      hasSecondaryBody: hasSlot(kind, 'secondaryBody'),
    },
    mjml: '',
    title: text('title'),
    body: text('body'),
    secondaryBody: text('secondaryBody'),
    button: text('button'),
    secondaryButton: text('secondaryButton'),
    imageVar: '',
    secondaryImageVar: '',
    buttonVar: '',
    secondaryButtonVar: '',
  };
  return withLayout(section, look);
}

/** The section with the MJML for its pictures, its buttons and its place. Call it when one of them or the colour has changed. */
export function withLayout(section: PlainTextEmailSection, look: SectionLook): PlainTextEmailSection {
  return { ...section, mjml: sectionMjml(section, look) };
}

/** The sections with the colour that the event's e-mails have now. Those written as MJML keep theirs. */
export function withColor(sections: readonly EmailSection[], color: string): readonly EmailSection[] {
  return sections.map((it) => (it.sectionType === 'PlainTextEmailSection' ? { ...it, mjml: withButtonColor(it.mjml, color) } : it));
}
