import { DAY } from '../../../src/core/time/time-units';
import { CustomEmail } from '../../../src/repositories/custom-email/custom-email.api';
import type { VendorFields } from '../../../src/repositories/vendor/vendor.api';
import { isBy } from '../../records/field-uses';
import { changed, only } from '../../records/present';
import type { Backend } from '../../server/backend';
import { clock } from '../../server/clock';
import { refuse } from '../../server/protocol';
import { addAccount, ownerOfEmail } from '../accounts/accounts';
import { emailTo } from '../emails/event-email';
import { exhibitorFields } from './exhibitor-fields';
import type { Exhibitor } from './exhibitors.data';
import { accountIdOf } from '../../records/event-access';

/** Sends the link by which somebody edits an exhibitor without logging in. An account that is made for it has no password yet. */
export function sendEditLink(backend: Backend, { orgId, vendorId, nameSource, locale }: Exhibitor, to: string): void {
  const { id: accountId } = ownerOfEmail(backend, to) ?? addAccount(backend, { email: to, locale: locale ?? 'EN_US', isUnproved: true });
  const mail = emailTo(backend, orgId, CustomEmail.EDIT_VENDOR_FORM_INVITATION, to, { company: nameSource });
  const options = { editScope: [vendorId], expires: clock.now() + 30 * DAY };
  backend.sendLink(mail, { actionType: 'ORG_EDIT', orgId, accountId }, options);
}

const awaitsApproval = (field: string) => isBy(exhibitorFields, field, 'APPROVED');

/**
 * Texts and contact data that are entered by an edit link wait in the exhibitor's form for an organiser, and new staff for somebody who
 * agrees. The other fields change at once.
 */
export function splitEdit(exhibitor: Exhibitor, fields: VendorFields, editor: string): readonly [Exhibitor, VendorFields] {
  const entered = only(fields, awaitsApproval);
  const others = only(fields, (field) => !awaitsApproval(field));
  const edited = fields.staff || fields.staffPending ? withProposedStaff(exhibitor, others) : ([exhibitor, others] as const);
  if (!Object.keys(entered).length) return edited;
  const form = changed({ ...exhibitor.form, mtime: 0 }, { ...entered, editor });
  return [{ ...edited[0], form, needsApproval: entriesOf({ ...exhibitor, form }).length > 0 }, edited[1]];
}

/** What an admin of the exhibitor changes takes the place of what an edit link had entered there before. */
export function withoutOlderEdit(exhibitor: Exhibitor, fields: VendorFields): Exhibitor {
  if (!exhibitor.needsApproval || !exhibitor.form) return exhibitor;
  const form = only(exhibitor.form, (field) => !(field.replace(/Source$/, '') in fields));
  return { ...exhibitor, form, needsApproval: entriesOf({ ...exhibitor, form }).length > 0 };
}

/** An edit link neither agrees to anybody, nor takes away to whom somebody has agreed. Its admins need nobody's agreement. */
function withProposedStaff(exhibitor: Exhibitor, fields: VendorFields): readonly [Exhibitor, VendorFields] {
  const { staff, admins } = exhibitor;
  const accountsOf = (profileIds: readonly string[] | null | undefined) => (profileIds ?? []).map(accountIdOf);
  const [members, pending, toConfirm] = [accountsOf(staff), exhibitor.staffPending ?? [], exhibitor.staffToConfirm ?? []];
  const agreed = [...members, ...pending.filter((id) => !toConfirm.includes(id))];
  const named = [...new Set([...accountsOf(fields.staff ?? staff), ...(fields.staffPending ?? pending)])];
  const isAgreeing = accountsOf(fields.staff).some((id) => toConfirm.includes(id));
  if (isAgreeing || !agreed.every((id) => named.includes(id))) throw refuse('FORBIDDEN');
  return [
    { ...exhibitor, staffToConfirm: named.filter((id) => !agreed.includes(id) && !admins?.includes(id)) },
    { ...fields, staff, staffPending: named.filter((id) => !members.includes(id)) },
  ];
}

/** The exhibitor as those see it who have entered something by its edit link. */
export function withEdit(exhibitor: Exhibitor): Exhibitor {
  return { ...exhibitor, ...Object.fromEntries(entriesOf(exhibitor)) };
}

/** What is empty was left as it is, or taken back. */
function entriesOf({ form }: Exhibitor): readonly (readonly [string, unknown])[] {
  const isFilled = (value: unknown) => !!value && (typeof value !== 'object' || Object.values(value).some(Boolean));
  return Object.entries(form ?? {}).filter(([field, value]) => field !== 'mtime' && field !== 'editor' && isFilled(value));
}

/** An organiser has taken over or dropped what was entered. */
export function withoutEdit({ form, ...exhibitor }: Exhibitor): Exhibitor {
  return { ...exhibitor, form: form && { mtime: form.mtime }, needsApproval: false };
}
