import type { Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import type { EmailSectionTemplateKind, PlainTextEmailSection } from '@repositories/email-template/email-section';
import { hasSlot } from './section-layouts';
import { type SectionLook, sectionMjml } from './section-mjml';

/** A section with sample texts in `locale`, which should be the first one of the event or the agency. */
export function newEmailSection(
  kind: EmailSectionTemplateKind,
  { locale, ...look }: SectionLook & { readonly locale: Locale },
): PlainTextEmailSection {
  const text = (it: string) => TranslatedText.makeSingle(locale, it);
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
    title: text('Title'),
    body: text('Lorem ipsum'),
    secondaryBody: text('Second column'),
    button: text('Click me'),
    secondaryButton: text('Second button'),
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
