import type { Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import { EmailSectionTemplateKind, type PlainTextEmailSection } from '@repositories/email-template/email-section';
import { sectionMjml } from './section-mjml';

/** What the MJML of a section depends on besides the section. */
export interface SectionLook {
  /** The primary colour of the event's e-mails. Empty for none. */
  readonly color: string;
  /** The section opens the e-mail, and its title is larger. */
  readonly isFirst: boolean;
}

/** A section with sample texts in `locale`, which should be the first one of the event or the agency. */
export function newEmailSection(
  kind: EmailSectionTemplateKind,
  { locale, ...look }: SectionLook & { readonly locale: Locale },
): PlainTextEmailSection {
  const { TWO_COLUMN, TWO_ASYMMETRIC, LEFT_IMAGE_TWO, RIGHT_IMAGE_TWO } = EmailSectionTemplateKind;
  const text = (it: string) => TranslatedText.makeSingle(locale, it);
  const section = {
    sectionType: 'PlainTextEmailSection',
    sectionId: crypto.randomUUID(),
    template: {
      kind,
      hasSecondaryImage: kind === TWO_COLUMN,
      hasSecondaryButton: kind === LEFT_IMAGE_TWO || kind === RIGHT_IMAGE_TWO,
      hasSecondaryBody: kind === TWO_COLUMN || kind === TWO_ASYMMETRIC,
    },
    mjml: '',
    title: text('Title'),
    body: text('Lorem ipsum'),
    secondaryBody: text('Second column'),
    button: text('Click me'),
    secondaryButton: text('Second button'),
    ...{ imageVar: '', secondaryImageVar: '', buttonVar: '', secondaryButtonVar: '' },
  } as const;
  return withLayout(section, look);
}

/** The section with the MJML for its pictures, its buttons and its place. Call it when one of them or the colour has changed. */
export function withLayout(section: PlainTextEmailSection, look: SectionLook): PlainTextEmailSection {
  return { ...section, mjml: sectionMjml(section, look) };
}
