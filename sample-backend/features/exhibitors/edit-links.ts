import { DAY } from '../../../src/core/time/time-units';
import type { Backend } from '../../server/backend';
import { clock } from '../../server/clock';
import { addAccount, ownerOfEmail } from '../accounts/accounts';
import type { Exhibitor } from './exhibitors.data';

/** Sends the link by which somebody edits an exhibitor without logging in. An account that is made for it has no password yet. */
export function sendEditLink(backend: Backend, { orgId, vendorId }: Exhibitor, to: string): void {
  const { id: accountId } = ownerOfEmail(backend, to) ?? addAccount(backend, { email: to, locale: 'EN_US', isUnproved: true });
  const subject = 'Please complete the page of your company';
  const text = 'This link opens your page in the event, so that you can edit it. You need no account. It is good for 30 days.';
  const options = { editScope: [vendorId], expires: clock.now() + 30 * DAY };
  backend.sendLink({ to, subject, text }, { actionType: 'ORG_EDIT', orgId, accountId }, options);
}
