import { EmailSectionTemplateKind } from '@repositories/email-template/email-section';

/** A place in a layout. Each has the name of its text or of the variable that fills it; buttons that stand together are one place. */
export type SectionSlot = 'title' | 'body' | 'secondaryBody' | 'imageVar' | 'secondaryImageVar' | 'button' | 'buttonPair';

/** Rows of one or two columns of equal width, and what each column has from top to bottom. */
export type SectionLayout = readonly (readonly (readonly SectionSlot[])[])[];

const { DEFAULT, TITLE_IMAGE, TWO_COLUMN, TWO_ASYMMETRIC, LEFT_IMAGE_SINGLE, RIGHT_IMAGE_SINGLE, LEFT_IMAGE_TWO, RIGHT_IMAGE_TWO } =
  EmailSectionTemplateKind;

/** What each kind of section has where: in the e-mail, in its miniature, and in its editor. */
export const sectionLayouts: Readonly<Record<EmailSectionTemplateKind, SectionLayout>> = {
  [DEFAULT]: [[['imageVar', 'title', 'body', 'button']]],
  [TITLE_IMAGE]: [[['title', 'imageVar', 'body', 'button']]],
  [TWO_COLUMN]: [
    [['title']],
    [
      ['imageVar', 'body'],
      ['secondaryImageVar', 'secondaryBody'],
    ],
    [['button']],
  ],
  [TWO_ASYMMETRIC]: [[['imageVar']], [['title', 'body', 'button'], ['secondaryBody']]],
  [LEFT_IMAGE_SINGLE]: [[['imageVar'], ['title', 'body', 'button']]],
  [RIGHT_IMAGE_SINGLE]: [[['title', 'body', 'button'], ['imageVar']]],
  [LEFT_IMAGE_TWO]: [[['imageVar'], ['title', 'body', 'buttonPair']]],
  [RIGHT_IMAGE_TWO]: [[['title', 'body', 'buttonPair'], ['imageVar']]],
};

export function hasSlot(kind: EmailSectionTemplateKind, slot: SectionSlot): boolean {
  return sectionLayouts[kind].flat(2).includes(slot);
}
