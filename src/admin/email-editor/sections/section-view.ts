import type { Locale } from '@core/locale/locale.api';
import { type EmailSection, type EmailSectionText, emailSectionTexts } from '@repositories/email-template/email-section';
import {
  type EmailInterpolationErrorJson,
  EmailInterpolationErrorType,
  type EmailPreviewJson,
  EmailVariableContext,
  type EmailVariableJson,
} from '@repositories/email-template/email-template.api';
import type { MarkdownVariable } from '@ui-kit/markdown/markdown-toolbar.component';
import type { SectionLook } from './section-mjml';

/** What an editor of a section shows besides the section. */
export interface EmailSectionView extends SectionLook {
  readonly sectionId: string;
  /** Of the event or the agency, the main one first. */
  readonly locales: readonly Locale[];
  readonly isSelected: boolean;
  /** The variables for pictures, for the links of buttons, and in texts. None before the first preview has arrived. */
  readonly imageOptions: readonly MarkdownVariable[];
  readonly buttonOptions: readonly MarkdownVariable[];
  readonly textOptions: readonly MarkdownVariable[];
  /** The faults that the last preview has found, in words. `generic`: in the MJML. */
  readonly errors: Readonly<Record<EmailSectionText | 'generic', readonly string[]>>;
}

export type SectionContext = Pick<EmailSectionView, 'locales' | 'isSelected' | 'color' | 'isFirst'>;

export function sectionView(
  { sectionId }: EmailSection,
  preview: Pick<EmailPreviewJson, 'errors' | 'variables'> | undefined,
  context: SectionContext,
): EmailSectionView {
  const found = preview?.errors.find((it) => it.sectionId === sectionId);
  const ofTexts = emailSectionTexts.map((name) => [name, errorTexts(found?.[name])]);
  const generic = [...(found?.mjml ?? []).map(({ message }) => message), ...errorTexts(found?.interpolation)];
  const options = (where: EmailVariableContext, none?: string) => variableOptions(preview?.variables, where, none);
  return {
    ...context,
    sectionId,
    imageOptions: options(EmailVariableContext.IMAGE, $localize`:@@org_admin_email_editor_lib.variables.no_image:No Image`),
    buttonOptions: options(EmailVariableContext.ACTION_URL, $localize`:@@org_admin_email_editor_lib.variables.no_button:No button`),
    textOptions: options(EmailVariableContext.TEXT),
    errors: { ...(Object.fromEntries(ofTexts) as Record<EmailSectionText, string[]>), generic },
  };
}

/** Faults of a text with variables, in words. Also for the subject and the sender. */
export function errorTexts(errors: readonly EmailInterpolationErrorJson[] = []): string[] {
  return errors.map(({ errorType, variable, locale }) => {
    const isUnknown = EmailInterpolationErrorType.fromJson(errorType) === EmailInterpolationErrorType.UNKNOWN_VARIABLE;
    const text = isUnknown
      ? $localize`:@@org_admin_email_editor_lib.error.unknown_variable:Unknown variable name: ${variable}:variable:`
      : $localize`:@@org_admin_email_editor_lib.error.unbalanced_brace:Unbalanced brace '{'`;
    return locale ? `${locale.slice(0, 2)} ${text}` : text;
  });
}

/** With "none" as the first one, if the user need not choose any. */
export function variableOptions(
  variables: readonly EmailVariableJson[] | undefined,
  where: EmailVariableContext,
  none?: string,
): MarkdownVariable[] {
  if (!variables) return [];
  const found = variables.filter(({ contexts }) => contexts.includes(EmailVariableContext.toJson(where)));
  return [...(none ? [{ key: '', label: none }] : []), ...found.map(({ name, help }) => ({ key: name, label: help }))];
}
