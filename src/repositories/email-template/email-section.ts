import { TranslatedText, type TranslatedTextJson } from '@core/locale/translated-text.api';
import { type EnumValue, stringEnum } from '@core/values/string-enum';

/** How a section arranges its pictures, texts and buttons. */
export const EmailSectionTemplateKind = stringEnum(
  'EmailSectionTemplateKind',
  [
    'DEFAULT',
    'LEFT_IMAGE_TWO',
    'RIGHT_IMAGE_TWO',
    'TWO_COLUMN',
    'LEFT_IMAGE_SINGLE',
    'RIGHT_IMAGE_SINGLE',
    'TITLE_IMAGE',
    'TWO_ASYMMETRIC',
  ],
  'DEFAULT',
);
export type EmailSectionTemplateKind = EnumValue<typeof EmailSectionTemplateKind>;

/** What a layout has besides a title, a picture, a text and a button. */
export interface EmailSectionTemplate {
  readonly kind: EmailSectionTemplateKind;
  readonly hasSecondaryImage: boolean;
  readonly hasSecondaryButton: boolean;
  readonly hasSecondaryBody: boolean;
}

/** The texts that users write in a section. Variables stand in braces: "Dear {first_name}". */
export const emailSectionTexts = ['title', 'body', 'secondaryBody', 'button', 'secondaryButton'] as const;
export type EmailSectionText = (typeof emailSectionTexts)[number];

/** The variables that users choose: those of pictures, and those of the addresses that buttons open. '': none. */
export const emailSectionVariables = ['imageVar', 'secondaryImageVar', 'buttonVar', 'secondaryButtonVar'] as const;
export type EmailSectionVariable = (typeof emailSectionVariables)[number];

/** A section with one of the given layouts. */
export interface PlainTextEmailSection
  extends Readonly<Record<EmailSectionText, TranslatedText>>, Readonly<Record<EmailSectionVariable, string>> {
  readonly sectionType: 'PlainTextEmailSection';
  readonly sectionId: string;
  readonly template: EmailSectionTemplate;
  /** The layout. The backend puts the texts in the place of `{{title}}`, `{{body}}` and so on. */
  readonly mjml: string;
}

/** A section that the user has written as MJML. */
export interface MjmlEmailSection {
  readonly sectionType: 'MjmlEmailSection';
  readonly sectionId: string;
  readonly mjml: string;
}

export type EmailSection = PlainTextEmailSection | MjmlEmailSection;

interface PlainTextEmailSectionJson extends Readonly<Record<'title' | 'body' | 'button', TranslatedTextJson>> {
  readonly sectionType: 'PlainTextEmailSection';
  readonly sectionId: string;
  readonly mjml: string;
  readonly secondaryBody?: TranslatedTextJson;
  readonly secondaryButton?: TranslatedTextJson;
  readonly extra?: Readonly<Partial<Record<EmailSectionVariable, string>>> & {
    readonly template?: ReturnType<typeof EmailSectionTemplateKind.toJson>;
  } & Partial<Omit<EmailSectionTemplate, 'kind'>>;
}

export type EmailSectionJson = PlainTextEmailSectionJson | MjmlEmailSection;

export function emailSection(json: EmailSectionJson): EmailSection {
  if (json.sectionType !== 'PlainTextEmailSection') return json;
  const { sectionType, sectionId, mjml, extra = {} } = json;
  const { template, hasSecondaryImage = false, hasSecondaryButton = false, hasSecondaryBody = false } = extra;
  const texts = emailSectionTexts.map((name) => [name, TranslatedText.fromJson(json[name] ?? {})]);
  const variables = emailSectionVariables.map((name) => [name, extra[name] ?? '']);
  return {
    ...{ sectionType, sectionId, mjml },
    template: { kind: EmailSectionTemplateKind.fromJson(template), hasSecondaryImage, hasSecondaryButton, hasSecondaryBody },
    ...(Object.fromEntries(texts) as Record<EmailSectionText, TranslatedText>),
    ...(Object.fromEntries(variables) as Record<EmailSectionVariable, string>),
  };
}

export function emailSectionToJson(section: EmailSection): EmailSectionJson {
  if (section.sectionType !== 'PlainTextEmailSection') return section;
  const { sectionType, sectionId, mjml, title, body, button, secondaryBody, secondaryButton, template, ...variables } = section;
  const { kind, ...has } = template;
  return {
    ...{ sectionType, sectionId, mjml },
    ...{ title: title.toJson(), body: body.toJson(), button: button.toJson() },
    ...{ secondaryBody: secondaryBody.toJson(), secondaryButton: secondaryButton.toJson() },
    extra: { template: EmailSectionTemplateKind.toJson(kind), ...has, ...variables },
  };
}
