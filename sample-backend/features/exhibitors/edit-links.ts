import { DAY } from '../../../src/core/time/time-units';
import { CustomEmail } from '../../../src/repositories/custom-email/custom-email.api';
import type { VendorFields } from '../../../src/repositories/vendor/vendor.api';
import { changed, only } from '../../records/present';
import type { Backend } from '../../server/backend';
import { clock } from '../../server/clock';
import { addAccount, ownerOfEmail } from '../accounts/accounts';
import { emailTo } from '../emails/event-email';
import type { Exhibitor } from './exhibitors.data';

/** Sends the link by which somebody edits an exhibitor without logging in. An account that is made for it has no password yet. */
export function sendEditLink(backend: Backend, { orgId, vendorId, nameSource, locale }: Exhibitor, to: string): void {
  const { id: accountId } = ownerOfEmail(backend, to) ?? addAccount(backend, { email: to, locale: locale ?? 'EN_US', isUnproved: true });
  const mail = emailTo(backend, orgId, CustomEmail.EDIT_VENDOR_FORM_INVITATION, to, { company: nameSource });
  const options = { editScope: [vendorId], expires: clock.now() + 30 * DAY };
  backend.sendLink(mail, { actionType: 'ORG_EDIT', orgId, accountId }, options);
}

const awaitsApproval = (field: string) =>
  [
    ...['name', 'description', 'address', 'zipCode', 'city', 'country', 'email', 'phone', 'website'],
    ...['facebook', 'linkedin', 'twitter', 'xing', 'instagram', 'youtube'],
  ].includes(field);

/** Texts and contact data that are entered by an edit link wait in the exhibitor's form for an organiser. The other fields change at once. */
export function splitEdit(exhibitor: Exhibitor, fields: VendorFields, editor: string): readonly [Exhibitor, VendorFields] {
  const entered = only(fields, awaitsApproval);
  if (!Object.keys(entered).length) return [exhibitor, fields];
  const form = changed({ ...exhibitor.form, mtime: 0 }, { ...entered, editor });
  return [{ ...exhibitor, form, needsApproval: true }, only(fields, (field) => !awaitsApproval(field))];
}

/** The exhibitor as those see it who have entered something by its edit link. */
export function withEdit(exhibitor: Exhibitor): Exhibitor {
  const isFilled = (value: unknown) => !!value && (typeof value !== 'object' || Object.values(value).some(Boolean));
  const entered = Object.entries(exhibitor.form ?? {}).filter(
    ([field, value]) => field !== 'mtime' && field !== 'editor' && isFilled(value),
  );
  return { ...exhibitor, ...Object.fromEntries(entered) };
}

/** An organiser has taken over or dropped what was entered. */
export function withoutEdit({ form, ...exhibitor }: Exhibitor): Exhibitor {
  return { ...exhibitor, form: form && { mtime: form.mtime }, needsApproval: false };
}
