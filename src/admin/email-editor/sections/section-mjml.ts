import { isHexColor, isLightColor } from '@core/values/colors';
import { EmailSectionTemplateKind, type PlainTextEmailSection } from '@repositories/email-template/email-section';
import { defaultColors } from '@ui-kit/theme/theme';
import { type SectionSlot, sectionLayouts } from './section-layouts';

/** What the MJML of a section depends on besides the section. */
export interface SectionLook {
  /** The primary colour of the event's e-mails. Empty for none. */
  readonly color: string;
  /** Whether the section opens the e-mail. Some kinds have a larger title there. */
  readonly isFirst: boolean;
}

const { DEFAULT, TWO_COLUMN, TWO_ASYMMETRIC } = EmailSectionTemplateKind;

/** The layout of a section. The backend puts the texts in the place of `{{title}}` and so on, and the values in that of the variables. */
export function sectionMjml(section: PlainTextEmailSection, look: SectionLook): string {
  const rows = sectionLayouts[section.template.kind]
    .map((columns) => columns.map((slots) => slots.map((slot) => slotMjml(slot, section, look)).join('')))
    .map((columns) => columns.filter(Boolean)) // the others take the room of a picture that is not chosen
    .filter((columns) => columns.length);
  return rows
    .map((columns, i) => {
      const [top, bottom] = [i === 0, i === rows.length - 1].map((isOuter) => (isOuter ? '12px' : '0'));
      const content = columns.map((column) => `<mj-column>${column}</mj-column>`).join('');
      return `<mj-section background-color="#ffffff" padding="${top} 0 ${bottom}">${content}</mj-section>`;
    })
    .join('');
}

function slotMjml(slot: SectionSlot, section: PlainTextEmailSection, { color, isFirst }: SectionLook): string {
  const { template, buttonVar, secondaryButtonVar } = section;
  switch (slot) {
    case 'title': {
      const isLarge = isFirst && [DEFAULT, TWO_COLUMN, TWO_ASYMMETRIC].some((kind) => kind === template.kind);
      return `<mj-text font-size="${isLarge ? 26 : 20}px" font-weight="bold" line-height="1.3" padding-bottom="0">{{title}}</mj-text>`;
    }
    case 'secondaryBody':
      return template.hasSecondaryBody ? text(slot) : '';
    case 'body':
      return text(slot);
    case 'imageVar':
    case 'secondaryImageVar':
      return section[slot] && image(section[slot]);
    case 'button':
      return buttonVar && button('button', buttonVar, color);
    case 'buttonPair':
      if (!template.hasSecondaryButton || !secondaryButtonVar) return buttonVar && button('button', buttonVar, color);
      return buttonVar ? buttonPair(buttonVar, secondaryButtonVar, color) : button('secondaryButton', secondaryButtonVar, color);
  }
}

function text(slot: 'body' | 'secondaryBody'): string {
  return `<mj-text font-size="16px" line-height="1.5" padding-bottom="16px">{{${slot}}}</mj-text>`;
}

/** A logo stays small; other pictures are as wide as their column. */
function image(variable: string): string {
  const size = /logo/i.test(variable) ? 'align="left" width="120px"' : 'fluid-on-mobile="true"';
  return `<mj-image src="{${variable}}" alt="" ${size} />`;
}

function button(slot: 'button' | 'secondaryButton', variable: string, color: string): string {
  const { fill, ink } = buttonColors(color);
  return `<mj-button align="left" width="200px" padding-top="0" padding-bottom="20px" line-height="26px" font-size="16px" font-weight="bold" border-radius="4px" inner-padding="10px 12px" background-color="${fill}" color="${ink}" href="{${variable}}">{{${slot}}}</mj-button>`;
}

function buttonPair(first: string, second: string, color: string): string {
  const { fill, ink } = buttonColors(color);
  const style = `background-color: ${fill}; padding: 12px 10px; color: ${ink}; width: 100%; cursor: pointer; text-decoration: none; text-transform: none; display: block; text-align: center; font-weight: bold; font-size: 16px; line-height: 26px; font-family: Arial, sans-serif; box-sizing: border-box; border-radius: 4px`;
  const cell = (text: string, variable: string) =>
    `<td style="width: 45%; vertical-align: top"><a href="{${variable}}" style="${style}">{{${text}}}</a></td>`;
  return `<mj-table padding-top="0" padding-bottom="20px"><tr>${cell('button', first)}<td style="width: 10%"></td>${cell('secondaryButton', second)}</tr></mj-table>`;
}

/** The layout of a section with its buttons in this colour. They have the one that the event's e-mails had when it was written. */
export function withButtonColor(mjml: string, color: string): string {
  const { fill, ink } = buttonColors(color);
  return mjml.replace(/<(?:mj-button|a) [^>]*>/g, (button) =>
    button.replace(/(?<=background-color(?:="|: ))[^";]+/, fill).replace(/(?<= color(?:="|: ))[^";]+/, ink),
  );
}

function buttonColors(color: string) {
  const fill = isHexColor(color) ? color : defaultColors.primary;
  return { fill, ink: isLightColor(fill) ? '#000000' : '#ffffff' };
}
