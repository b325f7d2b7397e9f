import type { ContactModel } from '@repositories/contact/contact.service';
import type { Participants } from '@repositories/contact/participants.service';
import { byPersonSortKey } from '@repositories/org-profile/person';
import type { VendorAccountView, VendorPendingView } from './vendor-display-view';

/** By name, without those who cannot be read. */
export function accountViews(accountIds: readonly string[], accounts: ReadonlyMap<string, ContactModel>): readonly VendorAccountView[] {
  return accountIds
    .flatMap((id) => accounts.get(id) ?? [])
    .filter((account) => account.isNormal())
    .sort(byPersonSortKey)
    .map(({ accountId, photo, email, fullName, isRegistered }) => ({
      ...{ accountId, photo, isNotJoined: !isRegistered },
      email: email || fullName, // not everybody lets the user know their address
      secondLine: email && fullName !== email ? fullName : undefined,
    }));
}

/**
 * Whoever has joined the event, and is pending still, was named by somebody who may not decide on the staff. `participants` is undefined for those
 * who do not learn who has joined.
 */
export function pendingViews(
  accountIds: readonly string[],
  accounts: ReadonlyMap<string, ContactModel>,
  participants: Participants | undefined,
): readonly VendorPendingView[] {
  const question = $localize`:@@vendor_display_lib.staff_card.to_confirm:Do they work here?`;
  const unconfirmed = $localize`:@@vendor_visitor_lib.time_slot.unconfirmed:Not confirmed yet`;
  return accountViews(accountIds, accounts).map((it) => {
    if (!participants) return it.isNotJoined ? it : { ...it, secondLine: unconfirmed };
    const profile = participants.get(it.accountId);
    if (!profile) return { ...it, isNotJoined: it.isNotJoined || profile === null };
    return { ...it, secondLine: [it.secondLine, question].filter(Boolean).join(' · '), toConfirm: profile.profileId };
  });
}
