import type { OrgProfileId } from '@core/ids/org-ids';
import { ReferenceDate } from '@core/time/reference-date';
import { MINUTE } from '@core/time/time-units';
import { buttonsToOthers, type ContactButton, type Viewer } from '@features/participants/shared/contact/contact-buttons';
import type { OrgProfileProjection } from '@repositories/org-profile/org-profile.service';
import type { VendorVisitor } from '@repositories/vendor/vendor-visitor.service';
import type { PersonView } from '@ui-kit/people/person.component';

/** Whoever was seen within this time counts as present. */
const PRESENCE = 2 * MINUTE;

export interface VisitorView {
  readonly orgProfileId: OrgProfileId;
  /** Absent while it is loading. */
  readonly person?: PersonView;
  readonly isNow: boolean;
  readonly lastSeen: Date;
  /** How long they have looked at the page, in milliseconds. */
  readonly totalDuration: number;
  readonly buttons: readonly ContactButton[];
}

export interface VisitorsView {
  /** The latest ones first. */
  readonly people: readonly VisitorView[];
  /** How many have no account. */
  readonly anonymous: number;
  readonly now: ReferenceDate;
  /** What follows: more visitors, or the failure to load them. */
  readonly end?: 'MORE' | 'FAILED';
}

/** Leaves out people whose profile does not exist. */
export function makeVisitorsView(
  visitors: readonly VendorVisitor[],
  profiles: ReadonlyMap<OrgProfileId, OrgProfileProjection | undefined>,
  viewer: Viewer,
): VisitorsView {
  const { now } = viewer;
  const people = visitors.flatMap(({ orgProfileId, lastSeen, totalDuration }): readonly VisitorView[] => {
    const profile = orgProfileId && profiles.get(orgProfileId);
    const person = profile?.isNormal() ? profile : undefined;
    if (!orgProfileId || (profile && !person && !profile.isSpecialNetwork())) return [];
    const isNow = now.getTime() - lastSeen.getTime() < PRESENCE;
    const buttons = person ? buttonsToOthers(person, viewer, { chat: true, meet: false }) : [];
    return [{ orgProfileId, person, isNow, lastSeen, totalDuration, buttons }];
  });
  return {
    people: people.sort((a, b) => b.lastSeen.getTime() - a.lastSeen.getTime()),
    anonymous: visitors.filter(({ orgProfileId }) => !orgProfileId).length,
    now: new ReferenceDate(now),
  };
}
