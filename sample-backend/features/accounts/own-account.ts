import type { AccountJson } from '../../../src/repositories/account/account.api';
import type { WhitelabelJson } from '../../../src/repositories/whitelabel/whitelabel.api';
import { hasPassword } from './accounts';
import { noMedia } from '../people/personal-media.data';
import type { Backend } from '../../server/backend';
import { present } from '../../records/present';
import type { Account, World } from '../../world';
import { clock } from '../../server/clock';
import { profileIdOf } from '../../records/event-access';

/** An account as it is sent to its owner. */
export function accountJson(backend: Backend, account: Account): AccountJson {
  const { id, name, isDisabled, isUnproved, providers, ...own } = account;
  const [firstName, ...lastNames] = name.split(' ');
  const { gallery, portfolio } = present(
    backend.world.personalMedia.get(profileIdOf(id)) ?? noMedia(id),
    { world: backend.world, language: account.locale },
    true,
  );
  return {
    firstName,
    lastName: lastNames.join(' '),
    loginVia: hasPassword(backend, account) ? 'PASSWORD' : (providers?.[0] ?? 'LINK'),
    timezone: zoneOf(account),
    whitelabel: { isCompatible: true },
    wantEmail: 'WantEmail.ALL',
    isReachableVideo: true,
    isReachableChat: true,
    ...own,
    gallery,
    portfolio,
    ...{ role: undefined, pins: undefined, isPlatformAdmin: undefined },
    accountId: id,
    profileId: profileIdOf(id),
    calendarPass: backend.tokens.calendarPass(id),
    isEnabled: !isDisabled,
    isEmailValidated: !isUnproved,
    isPasswordSet: hasPassword(backend, account),
    atime: clock.now(),
  };
}

/** The account's time zone, also for somebody who never logs in. */
export function zoneOf(account?: Account): string {
  return account?.timezone || 'Europe/Berlin';
}

/** The account fields that change when it switches to an event, or joins one. */
export function enterEvent({ recentOrgIds }: Account, orgId: string) {
  return { orgTime: clock.now(), recentOrgIds: [orgId, ...(recentOrgIds ?? []).filter((it) => it !== orgId)].slice(0, 5) };
}

/** The branded edition in which the account uses the app: that of its agency. */
export function editionOf(world: World, { agencyId, locale }: Account): WhitelabelJson | undefined {
  const edition = world.agency.get(agencyId ?? '')?.whitelabel;
  return edition && present(edition, { world, language: locale }, false, agencyId ?? undefined);
}
