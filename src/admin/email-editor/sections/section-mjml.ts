import type { PlainTextEmailSection } from '@repositories/email-template/email-section';
import type { SectionLook } from './new-email-section';

/** The layout of a section. The backend puts the texts in the place of `{{title}}` and so on. */
export function sectionMjml(_section: PlainTextEmailSection, _look: SectionLook): string {
  return `<mj-wrapper><mj-section><mj-column><mj-text>{{title}}</mj-text><mj-text>{{body}}</mj-text></mj-column></mj-section></mj-wrapper>`;
}
