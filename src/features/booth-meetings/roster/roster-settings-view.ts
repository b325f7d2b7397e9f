import type { Locale } from '@core/locale/locale.api';
import type { SearchResults } from '@core/store/incremental-search';
import type { VendorBoothRosterSource } from '@repositories/booth-roster/vendor-booth-roster.service';
import type { MapFeatureModel } from '@repositories/map/map-feature.service';
import { EventType } from '@repositories/organization/event-type';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import { isBoothMeetingOffered } from '@repositories/vendor/is-booth-meeting-offered';
import type { VendorModel } from '@repositories/vendor/vendor.service';
import type { RosterKind } from './roster-kind';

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

/** The event's rules for one kind of meeting. */
export function configOf({ eventBoothConfig, eventPhoneBoothConfig }: OrganizationModel, eventType: EventType) {
  return eventType === EventType.PHONE_BOOTH ? eventPhoneBoothConfig : eventBoothConfig;
}

/** The other kind takes the place of one that the exhibitor cannot offer. */
export function kindOf(wanted: EventType, organization: OrganizationModel, vendor: VendorModel) {
  const kinds: readonly EventType[] = [EventType.BOOTH, EventType.PHONE_BOOTH];
  const offered = kinds.filter((it) => isBoothMeetingOffered(vendor, configOf(organization, it)));
  return { eventType: offered.includes(wanted) ? wanted : (offered[0] ?? EventType.BOOTH), hasBothKinds: offered.length > 1 };
}

export function settingsView(
  eventType: EventType,
  { question, autoConfirm, isAnswerRequired }: RosterKind,
  { orgMapFeatureId }: VendorBoothRosterSource,
  organization: OrganizationModel,
  found: SearchResults<MapFeatureModel>,
): RosterSettingsView {
  const config = configOf(organization, eventType);
  const places = found.isStatusInitial ? [] : found.array; // the search may still have those of another exhibitor
  const hasChoice = eventType === EventType.BOOTH && places.length > 1;
  return {
    ...{ eventType, question, autoConfirm, isAnswerRequired },
    showAutoConfirm: !config.autoConfirm,
    showIsAnswerRequired: !config.isAnswerRequired,
    eventQuestion: config.question,
    locales: organization.locales,
    location: hasChoice ? { options: places, mapFeatureId: orgMapFeatureId?.mapFeatureId } : undefined,
  };
}
