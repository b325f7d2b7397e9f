import type { TranslatedTextJson } from '@core/locale/translated-text.api';
import { type ById, call, FILE_DEADLINE } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import type { DayJson } from '@core/time/day.api';
import type { CustomEmail } from '../custom-email/custom-email.api';
import type { Course } from '../organization/course';
import type { JsonOf } from '../json-fields';
import type { JoinOrgAuthJson } from '../organization/organization.api';
import type { profileProjection, profileSource, readProfile } from './org-profile-model';
import type { PersonJson } from './person';

/**
 * A participant, speaker or member of staff of an event. Lists leave out `tickets` and the other fields of `readProfile`. The fields of
 * `profileSource` are sent to organisers and, except for the note, to the person themselves.
 */
export type OrgProfileJson = PersonJson & JsonOf<typeof profileProjection> & JsonOf<typeof readProfile> & JsonOf<typeof profileSource>;

interface Named {
  readonly orgId: string;
  readonly profileId: string;
}
interface Profile {
  readonly profile: OrgProfileJson;
}
type Read = { readonly orgId: string; readonly profileIdList: readonly string[] };

type Links = Pick<OrgProfileJson, 'website' | 'facebook' | 'twitter' | 'linkedin' | 'xing' | 'instagram'>;

/** What organisers set; `null` clears a field. */
export type SpeakerChanges = Links &
  Pick<
    OrgProfileJson,
    | 'email'
    | 'locale'
    | 'firstName'
    | 'lastName'
    | 'country'
    | 'category'
    | 'tickets'
    | 'badges'
    | 'customData'
    | 'note'
    | 'isVip'
    | 'isSpeaker'
    | 'isHighlight'
    | 'isPublished'
    | 'isPhotoLocked'
  > & {
    readonly jobTitle?: TranslatedTextJson;
    readonly companyName?: TranslatedTextJson;
    readonly location?: TranslatedTextJson;
    readonly bio?: TranslatedTextJson;
    readonly bioIsMarkdown?: true;
    /** The id of a temporary file. */
    readonly photo?: string;
    readonly deletePhoto?: boolean;
  };

/** A creation has all of these fields. `newSpeaker` makes it. */
export type NewSpeaker = { readonly orgId: string; readonly photo?: string } & Required<
  Omit<SpeakerChanges, 'photo' | 'deletePhoto' | 'isSpeaker'>
>;

/** What organisers change of participants. */
export type AdminChanges = Pick<OrgProfileJson, 'isVip' | 'tickets' | 'categories' | 'isParticipant'> & { readonly isLocal?: boolean };

/** What people enter about themselves when they join; omitted fields stay unchanged. */
export type JoinDetails = Links &
  Pick<OrgProfileJson, 'category' | 'topics' | 'text' | 'keywords' | 'seeking' | 'writein' | 'geo'> & {
    readonly bio?: TranslatedTextJson;
    /** The id of a temporary file, for a picture of this event only. */
    readonly photo?: string;
    /** The exhibitors that the user works for. */
    readonly vendors?: readonly string[];
    readonly visit?: readonly DayJson[];
    readonly remoteDays?: readonly DayJson[];
    readonly isLocal?: boolean;
    /** The ids of sessions to enrol in. */
    readonly enroll?: readonly string[];
    /** The speaker, entered by the organisers, that the user says to be. */
    readonly requestSpeakerId?: string | null;
  };

/** The initial values of the form to join an event. */
export interface PrefillJson extends Profile {
  readonly orgId: string;
  readonly constraint: {
    readonly category?: string | null;
    readonly course?: ReturnType<typeof Course.toJson> | null;
    readonly isExisting?: boolean;
  };
  /** The speakers, entered by the organisers, that the user may be. */
  readonly speakers?: readonly string[];
  /** The exhibitors that the user may work for, and those that the user already works for. */
  readonly vendors?: { readonly isSelfSelect: boolean; readonly suggestions: readonly string[]; readonly current: readonly string[] };
}

/** The e-mail that asks speakers to fill in their form. */
export const speakerFormInvitation = 'CustomEmail.SPEAKER_FORM_INVITATION' satisfies CustomEmail;
/** The second one, of events whose sessions have files or parts. */
export const speakerFormReminder = 'CustomEmail.SPEAKER_FORM_REMINDER' satisfies CustomEmail;

type Prefill = { readonly orgId: string; readonly auth: JoinOrgAuthJson };
const PrefillOrgProfileReason = reasonEnum('PrefillOrgProfileReason', ['HYPERLINK_EXPIRED', 'HYPERLINK_INVALID']);

export const orgProfileApi = {
  names: { id: 'profileId', byId: 'profileById', one: 'profile', many: 'profiles' },
  read: call<Read, { readonly profileById: ById<OrgProfileJson> }>()({
    url: '/api/v1/org/profile',
    log: 'Read org profiles',
    reasonEnum: reasonEnum('ReadOrgProfileReason'),
    payload: ['profileById'],
  }),
  /** For organisers. */
  readSource: call<Read, { readonly profileById: ById<OrgProfileJson> }>()({
    url: '/api/v1/org/speaker/read',
    log: 'Read org speakers',
    reasonEnum: reasonEnum('ReadOrgSpeakerReason'),
    payload: ['profileById'],
  }),
  /** The speakers with all that organisers see of them. */
  listSpeakers: call<
    { readonly orgId: string; readonly limit: number; readonly cursor: string | null },
    { readonly profiles: readonly OrgProfileJson[]; readonly more: boolean; readonly cursor?: string }
  >()({ url: '/api/v1/org/speaker/list', log: 'List org speakers', reasonEnum: reasonEnum('ListOrgSpeakerReason'), payload: ['profiles'] }),
  create: call<NewSpeaker, Profile>()({
    url: '/api/v1/org/speaker/create',
    log: 'Create org speaker',
    reasonEnum: reasonEnum('CreateOrgSpeakerReason', ['ORG_ADMIN_REQUIRED', 'INVALID_EMAIL']),
    skipRetry: true,
    payload: ['profile'],
  }),
  update: call<Named & SpeakerChanges, Profile>()({
    url: '/api/v1/org/speaker/update',
    log: 'Update org speaker',
    reasonEnum: reasonEnum('UpdateOrgSpeakerReason', ['INVALID_EMAIL']),
    payload: ['profile'],
  }),
  remove: call<Named>()({
    url: '/api/v1/org/speaker/delete',
    log: 'Delete org speaker',
    reasonEnum: reasonEnum('DeleteOrgSpeakerReason', ['ORG_ADMIN_REQUIRED']),
    doneReasons: ['NOT_FOUND'],
  }),
  adminUpdate: call<Named & AdminChanges, Profile>()({
    url: '/api/v1/org/profile/admin/update',
    log: 'Update org profile',
    reasonEnum: reasonEnum('AdminUpdateOrgProfileReason'),
    payload: ['profile'],
  }),
  adminRemove: call<Named>()({
    url: '/api/v1/org/profile/admin/remove',
    log: 'Remove org profile',
    reasonEnum: reasonEnum('AdminRemoveOrgProfileReason'),
    doneReasons: ['NOT_FOUND'],
    skipRetry: true,
  }),
  addCsv: call<{ readonly orgId: string; readonly data: string }>()({
    url: '/api/v1/org/speaker/add-csv',
    log: 'Add org speakers by CSV',
    reasonEnum: reasonEnum('AddCsvOrgSpeakerReason', ['INVALID_CSV', 'INVALID_VALUE', 'PHOTO_NOT_FOUND']),
    skipRetry: true,
    deadline: FILE_DEADLINE,
  }),
  sendForm: call<Named & { readonly customEmailId: string }, Profile>()({
    url: '/api/v1/org/speaker/send-form',
    log: 'Send speaker form',
    reasonEnum: reasonEnum('SendSpeakerFormInviteReason', ['SEND_FAILED']),
    skipRetry: true,
    payload: ['profile'],
  }),
  /** From 0 to 1. */
  rate: call<Named & { readonly score: number }, Profile>()({
    url: '/api/v1/org/speaker/rating/update',
    log: 'Rate speaker',
    reasonEnum: reasonEnum('UpdateSpeakerRatingReason'),
    payload: ['profile'],
  }),
  prefill: call<Prefill, PrefillJson>()({
    url: '/api/v1/org/profile/prefill',
    log: 'Prefill org profile',
    reasonEnum: PrefillOrgProfileReason,
    payload: ['constraint', 'profile'],
  }),
  /** Like `prefill`, before the login. */
  prefillLink: call<Prefill, PrefillJson>()({
    url: '/api/v1/org/profile/prefill-link',
    log: 'Prefill org profile by link',
    reasonEnum: PrefillOrgProfileReason,
    payload: ['constraint', 'profile'],
  }),
  /** Makes the user a participant of the event. */
  join: call<{ readonly orgId: string; readonly auth: JoinOrgAuthJson } & JoinDetails, Profile>()({
    url: '/api/v1/org/join',
    log: 'Join organization',
    reasonEnum: reasonEnum('JoinOrganizationReason', ['HYPERLINK_EXPIRED', 'HYPERLINK_INVALID']),
    payload: ['profile'],
  }),
  leave: call<{ readonly orgId: string }>()({
    url: '/api/v1/org/leave',
    log: 'Leave organization',
    reasonEnum: reasonEnum('LeaveOrganizationReason'),
    doneReasons: ['NOT_FOUND'],
  }),
};
