/*
 * Checks makeVisitorsView with one visitor for each case: present, just no longer present, without
 * an account, without a usable profile, still loading, and with a profile that cannot be shown
 * yet.
 */
import { OrgProfileId } from '@core/ids/org-ids';
import { MINUTE } from '@core/time/time-units';
import type { OrgProfileProjection } from '@repositories/org-profile/org-profile.service';
import { makeVisitorsView } from './visitors-view';

it('lists the latest visitors first, also those whose profile is still loading, and counts those without an account', () => {
  const now = new Date('2026-06-17T10:00');
  // Takes how long ago the visit was, so a larger number means further down in the list.
  const seen = (profileId: string | undefined, ago: number) => ({
    orgProfileId: profileId ? OrgProfileId.make('expo', profileId) : undefined,
    lastSeen: new Date(now.getTime() - ago),
    totalDuration: MINUTE,
  });
  // Has just the members this test needs, hence the cast. With both flags false the visitor is
  // left out; with isSpecialNetwork true they stay, but without a person.
  const profile = (profileId: string, isNormal: boolean, isSpecialNetwork = false) => {
    const orgProfileId = OrgProfileId.make('expo', profileId);
    return [
      orgProfileId,
      { orgProfileId, isNormal: () => isNormal, isSpecialNetwork: () => isSpecialNetwork, isRegistered: true } as OrgProfileProjection,
    ] as const;
  };
  const visitors = [
    seen('ben', 2 * MINUTE),
    seen(undefined, 0),
    seen('gone', 0),
    seen('loading', 3 * MINUTE),
    seen('unread', 4 * MINUTE),
    seen('anna', 2 * MINUTE - 1),
  ];
  const profiles = new Map([profile('ben', true), profile('anna', true), profile('gone', false), profile('unread', false, true)]);

  const { people, anonymous } = makeVisitorsView(visitors, profiles, { own: undefined, organization: undefined, anon: false, now });
  expect(people.map(({ orgProfileId, isNow, person }) => [orgProfileId.profileId, isNow, !!person])).toEqual([
    ['anna', true, true],
    ['ben', false, true],
    ['loading', false, false],
    ['unread', false, false],
  ]);
  // Chat is offered and meeting is not, since makeVisitorsView asks for the buttons with meet set
  // to false.
  expect(people[0]!.buttons.map(({ action }) => action.type)).toEqual(['CHAT']);
  expect(anonymous).toBe(1);
});
