import type { Locale } from '@core/locale/locale.api';
import type { MapFeatureModel } from '@repositories/map/map-feature.service';
import { boothEventTypes, EventType } from '@repositories/organization/event-type';
import { isBoothMeetingOffered } from '@repositories/vendor/is-booth-meeting-offered';
import { configOf } from '../shared/booth-meeting';
import type { RosterData } from './roster-data.service';
import { type RosterKind, rosterKind } from './roster-kind';

export interface RosterSettingsView extends Pick<RosterKind, 'question' | 'autoConfirm' | 'isAnswerRequired'> {
  readonly eventType: EventType;
  /** False where the event decides for all exhibitors, as for the answer. */
  readonly showAutoConfirm: boolean;
  readonly showIsAnswerRequired: boolean;
  /** What visitors are asked by those who have no question of their own. */
  readonly eventQuestion: string;
  readonly locales: readonly Locale[];
  /** Where meetings take place unless the exhibitor says otherwise; absent without a choice. */
  readonly location?: { readonly options: readonly MapFeatureModel[]; readonly mapFeatureId?: string };
}

export type RosterSettingsEvent =
  | { readonly type: 'SETTINGS'; readonly eventType: EventType; readonly changes: Partial<RosterKind> }
  | { readonly type: 'LOCATION'; readonly mapFeatureId: string | null };

/** The other kind takes the place of one that the exhibitor cannot offer. */
export function kindOf(wanted: EventType, { organization, vendor }: RosterData) {
  const offered = boothEventTypes.filter((it) => isBoothMeetingOffered(vendor, configOf(organization, it)));
  return { eventType: offered.includes(wanted) ? wanted : (offered[0] ?? EventType.BOOTH), hasBothKinds: offered.length > 1 };
}

export function settingsView(eventType: EventType, { organization, roster, places }: RosterData): RosterSettingsView {
  const { question, autoConfirm, isAnswerRequired } = rosterKind(roster, eventType);
  const config = configOf(organization, eventType);
  const hasChoice = eventType === EventType.BOOTH && places.length > 1;
  return {
    ...{ eventType, question, autoConfirm, isAnswerRequired },
    showAutoConfirm: !config.autoConfirm,
    showIsAnswerRequired: !config.isAnswerRequired,
    eventQuestion: config.question,
    locales: organization.locales,
    location: hasChoice ? { options: places, mapFeatureId: roster.orgMapFeatureId?.mapFeatureId } : undefined,
  };
}
