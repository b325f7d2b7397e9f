import { goneText, type Refusal, refusalWords } from '@core/requests/refusal';
import type { CardField, DrawnForm } from './settings-card';

/** For an e-mail of which no record tells. */
export const unsureEmail = $localize`:@@org_admin.unsure_email:We could not confirm whether the email was sent. Please ask those who should get it before you send it again.`;

/** Why the backend has refused a change by an organiser, in words. */
export function refusedChange(refusal: Refusal): string {
  if (refusal.message) return refusal.message;
  switch (refusal.reason?.split('.')[1]) {
    case 'BAD_REQUEST':
      return $localize`:@@org_admin.refused.bad_request:Something in it is not valid. Please check what you have entered.`;
    case 'INVALID_EMAIL':
      return $localize`:@@org_admin.refused.invalid_email:This email address cannot be used. Please check it.`;
    case 'FORBIDDEN':
    case 'ORG_ADMIN_REQUIRED':
      return $localize`:@@org_admin.refused.forbidden:You do not have permission to change this. Please ask another organiser.`;
    case 'NOT_FOUND':
      return goneText;
    case 'CODE_IN_USE':
      return $localize`:@@org_admin.config_lib.access_code.in_use:Another event has this code. Please choose a different one.`;
    default:
      return refusalWords(refusal);
  }
}

/** The same for a form. The backend can name the field by its place in the request, as in “request.products.tab”. */
export function refusedForm(form: DrawnForm): (refusal: Refusal) => string {
  return (refusal) => {
    const field = refusal.extra?.['field'];
    const label = typeof field === 'string' && labelOf(field.replace('request.', '').split('.'), form);
    return label
      ? $localize`:@@org_admin.refused.field:“${label}:label:” is not valid. Please check what you have entered there.`
      : refusedChange(refusal);
  };
}

/** The field that sends this part of an update. */
function labelOf(part: readonly string[], { fields, group, source, stored, values }: DrawnForm): string | undefined {
  const isSender = ([name, { send }]: [string, CardField]) =>
    group.controls[name]!.enabled &&
    part.reduce<unknown>((it, key) => Object(it)[key], send(values[name], values, stored[name], source)) !== undefined;
  return Object.entries(fields).find(isSender)?.[1].label;
}
