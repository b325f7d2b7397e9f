import { type ById, call, FILE_DEADLINE } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import type { Locale } from '@core/locale/locale.api';
import { type EnumValue, stringEnum } from '@core/values/string-enum';
import type { GridSelection } from '../grid/grid-selection.api';
import type { GridRequest, GridRest } from '../grid/grid.api';
import type { Course } from '../organization/course';

/** NOT_SEND: still waiting. SUCCESS: sent. REGISTERED: the person has joined the event. */
export const OrgInviteStatus = stringEnum('OrgInviteStatus', ['NOT_SEND', 'ERROR', 'SUCCESS', 'REMINDED', 'REGISTERED']);
export type OrgInviteStatus = EnumValue<typeof OrgInviteStatus>;
type StatusJson = ReturnType<typeof OrgInviteStatus.toJson>;

/** MANUAL: invitations wait until an organiser sends them. AUTOMATIC: each is sent as soon as it is created. */
export const InviteSendPolicy = stringEnum('InviteSendPolicy', ['MANUAL', 'AUTOMATIC']);
export type InviteSendPolicy = EnumValue<typeof InviteSendPolicy>;

export const InviteBounceType = stringEnum('InviteBounceType', ['UNKNOWN', 'PERMANENT', 'TEMPORARY'], 'UNKNOWN');
export type InviteBounceType = EnumValue<typeof InviteBounceType>;

export const InviteBounceSubType = stringEnum(
  'InviteBounceSubType',
  ['UNKNOWN', 'NO_SUCH_ADDRESS', 'MAILBOX_FULL', 'TOO_LARGE', 'REJECTED'],
  'UNKNOWN',
);
export type InviteBounceSubType = EnumValue<typeof InviteBounceSubType>;

/** What the backend does with many invitations, one kind of work after the other. */
export const InviteQueueOperation = stringEnum('InviteQueueOperation', ['NONE', 'SENDING', 'ADDING', 'DELETING', 'OTHER'], 'OTHER');
export type InviteQueueOperation = EnumValue<typeof InviteQueueOperation>;

/** Why the last e-mail has failed. */
export type InviteErrorJson =
  | { readonly errorType: 'SEND_ERROR'; readonly exceptionType: string; readonly message: string }
  | {
      readonly errorType: 'BOUNCE_ERROR';
      readonly type: ReturnType<typeof InviteBounceType.toJson>;
      readonly subtype: ReturnType<typeof InviteBounceSubType.toJson>;
      readonly diagnosticCode: string | null;
    };

/** What organisers enter about somebody whom they invite. Creations and updates send all of it. */
export interface InviteFields {
  readonly firstName: string;
  readonly lastName: string;
  readonly email: string;
  /** The keys of the ticket and of the category that the person gets; the event has their names. */
  readonly ticket: string | null;
  readonly category: string | null;
  /** That of the e-mails. */
  readonly locale: ReturnType<typeof Locale.toJson>;
  readonly jobTitle: string;
  readonly companyName: string;
  readonly location: string;
  readonly website: string;
  /** The sessions to which the person is invited. */
  readonly lectures: readonly string[];
  /** The exhibitors for which the person works, by their ids here and in an outside system. */
  readonly vendors: readonly string[];
  readonly extVendors: readonly string[];
  readonly course: ReturnType<typeof Course.toJson>;
  readonly isVip: boolean;
  /** The person's id in an outside system. */
  readonly extUserId: string | null;
}

type Optional = 'jobTitle' | 'companyName' | 'location' | 'website' | 'locale' | 'ticket' | 'category' | 'extUserId';

export interface InviteJson extends Omit<InviteFields, Optional> {
  readonly inviteId: string;
  readonly mtime?: number;
  readonly status: StatusJson;
  readonly jobTitle?: string | null;
  readonly companyName?: string | null;
  readonly location?: string | null;
  readonly website?: string | null;
  readonly locale?: InviteFields['locale'] | null;
  readonly ticket?: string | null;
  readonly category?: string | null;
  readonly extUserId?: string | null;
  readonly extId?: string | null;
  readonly personalCode?: string | null;
  /** Those that the person has already. */
  readonly tickets: readonly string[];
  /** The exhibitors that the person administers. */
  readonly vendorAdmin: readonly string[];
  readonly isCheckedIn: boolean;
  readonly error?: InviteErrorJson | null;
}

export interface InviteConfigJson {
  readonly mtime: number;
  /** E-mails come with the event's dates for a calendar. */
  readonly attachIcal: boolean;
  /** Who registers gets a seat in the sessions of the invitation. */
  readonly isAutoBooking: boolean;
  readonly isTicketEmbedded: boolean;
  readonly sendPolicy: ReturnType<typeof InviteSendPolicy.toJson>;
  /** The kinds of buttons in the e-mails. */
  readonly linkButton: readonly string[];
}

export interface InviteConfigChanges extends Partial<Omit<InviteConfigJson, 'mtime' | 'sendPolicy'>> {
  readonly inviteSendPolicy?: InviteConfigJson['sendPolicy'];
}

/** Work that waits in the event's queue. */
export interface InviteTaskJson {
  readonly taskId: string;
}

export interface InviteQueueStatusJson {
  readonly pendingOperation: ReturnType<typeof InviteQueueOperation.toJson>;
  readonly stats: { readonly isRunning: boolean; readonly lastError?: string | null };
}

type InOrg = { readonly orgId: string };
type OfInvite = InOrg & { readonly inviteId: string };
type OfSelection = InOrg & { readonly selection: GridSelection };

/** By which the backend sorts and filters invitations. */
export type InviteColumn =
  | 'firstName'
  | 'lastName'
  | 'email'
  | 'status'
  | 'error'
  | 'category'
  | 'ticket'
  | 'course'
  | 'isVip'
  | 'jobTitle'
  | 'companyName'
  | 'location'
  | 'website'
  | 'extId'
  | 'extUserId'
  | 'vendors'
  | 'locale';

/** Invitations to an event by e-mail. Nothing here that leads to e-mails is ever sent a second time. */
export const inviteApi = {
  names: { id: 'inviteId', byId: 'inviteById', one: 'invite' },
  read: call<InOrg & { readonly inviteIdList: readonly string[]; readonly source: boolean }, { readonly inviteById: ById<InviteJson> }>()({
    url: '/api/v1/org/invite/read',
    log: 'Read org invites',
    reasonEnum: reasonEnum('ReadOrgInviteReason'),
    payload: ['inviteById'],
  }),
  /** The invitation follows by way of the queue. */
  invite: call<InOrg & InviteFields, { readonly task: InviteTaskJson }>()({
    url: '/api/v1/org/invite/create',
    log: 'Create org invite',
    reasonEnum: reasonEnum('CreateOrgInviteReason', ['INVALID_EMAIL', 'ALREADY_INVITED']),
    skipRetry: true,
    payload: ['task'],
  }),
  update: call<OfInvite & InviteFields, { readonly invite: InviteJson }>()({
    url: '/api/v1/org/invite/update',
    log: 'Update org invite',
    reasonEnum: reasonEnum('UpdateOrgInviteReason', ['INVALID_EMAIL', 'ALREADY_INVITED']),
    payload: ['invite'],
  }),
  remove: call<OfInvite>()({
    url: '/api/v1/org/invite/delete',
    log: 'Delete org invite',
    reasonEnum: reasonEnum('DeleteOrgInviteReason'),
    doneReasons: ['NOT_FOUND'],
  }),
  /** All that match a filter can be others the second time. */
  removeSelected: call<OfSelection>()({
    url: '/api/v1/org/invite/delete-selected',
    log: 'Delete selected org invites',
    reasonEnum: reasonEnum('DeleteSelectedOrgInviteReason'),
    skipRetry: true,
  }),
  /** `data` is the file as a data URL. With a fault in any row, nothing is imported. */
  addCsv: call<InOrg & { readonly data: string }, { readonly tasks: readonly InviteTaskJson[] }>()({
    url: '/api/v1/org/invite/add-csv',
    log: 'Add org invites from a spreadsheet',
    reasonEnum: reasonEnum('AddCsvOrgInviteReason', ['INVALID_CSV', 'INVALID_VALUE']),
    skipRetry: true,
    deadline: FILE_DEADLINE,
    payload: ['tasks'],
  }),
  /** Lets a person who has an account into the event, without being asked. */
  forceJoin: call<OfInvite>()({
    url: '/api/v1/org/invite/force-join',
    log: 'Force join of org invite',
    reasonEnum: reasonEnum('ForceJoinOrgInviteReason', ['NO_ACCOUNT']),
    skipRetry: true,
  }),
  /** Without a selection, to all who have not had their invitation yet. */
  send: call<InOrg & { readonly selection: GridSelection | null }>()({
    url: '/api/v1/org/invite/send',
    log: 'Send org invites',
    reasonEnum: reasonEnum('SendOrgInviteReason'),
    skipRetry: true,
  }),
  /** Without a selection, to all who were invited and have not registered. */
  remind: call<InOrg & { readonly selection: GridSelection | null }>()({
    url: '/api/v1/org/invite/remind',
    log: 'Send reminders of org invites',
    reasonEnum: reasonEnum('RemindOrgInviteReason'),
    skipRetry: true,
  }),
  queue: call<InOrg, { readonly queueStatus: InviteQueueStatusJson }>()({
    url: '/api/v1/org/invite/queue',
    log: 'Read queue of org invites',
    reasonEnum: reasonEnum('ReadOrgInviteQueueReason'),
    isBackground: true,
    payload: ['queueStatus'],
  }),
  /** A page of their table. */
  grid: call<GridRequest, { readonly invites: readonly InviteJson[] } & GridRest>()({
    url: '/api/v1/org/invite/grid',
    log: 'Backend search for org invite grid',
    reasonEnum: reasonEnum('GridOrgInviteReason'),
    isBackground: true,
    payload: ['invites', 'total'],
  }),
};

export const inviteConfigApi = {
  names: { id: 'orgId', one: 'inviteConfig' },
  read: call<InOrg, { readonly inviteConfig: InviteConfigJson }>()({
    url: '/api/v1/org/invite/config/read',
    log: 'Read org invite configuration',
    reasonEnum: reasonEnum('ReadOrgInviteConfigReason'),
    payload: ['inviteConfig'],
  }),
  update: call<InOrg & InviteConfigChanges, { readonly inviteConfig: InviteConfigJson }>()({
    url: '/api/v1/org/invite/config/update',
    log: 'Update org invite configuration',
    reasonEnum: reasonEnum('UpdateOrgInviteConfigReason'),
    payload: ['inviteConfig'],
  }),
};
