import { type ById, call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import { type EnumValue, stringEnum } from '@core/values/string-enum';

/** Where a contact was entered: in the address book of a phone, or here. */
export const ContactSource = stringEnum('ContactSource', ['NONE', 'PHONE', 'MIVORA'], 'MIVORA');
export type ContactSource = EnumValue<typeof ContactSource>;
type ContactSourceJson = ReturnType<typeof ContactSource.toJson>;

/** Another account, as the user sees it. */
export interface ContactJson {
  readonly accountId: string;
  readonly firstName?: string;
  readonly lastName?: string;
  readonly email?: string;
  readonly photo?: string | null;
  /** False for somebody who was only invited so far. */
  readonly isRegistered?: boolean;
  readonly isBot?: boolean;
  readonly source?: ContactSourceJson;
  /** In the user's address book. */
  readonly isOwn?: boolean;
  readonly isFavorite?: boolean;
}

/** Somebody to add or to invite: an account, or the owner of an e-mail address. */
export interface AddressBookEntryJson {
  readonly accountId: string | null;
  readonly firstName: string;
  readonly lastName: string;
  /** The names are the person's real names, not a nickname. */
  readonly trustName?: boolean;
  readonly email: string | null;
  readonly customData?: unknown;
  readonly source: ContactSourceJson;
}

/** Identifies whose request is accepted. The code comes from a badge, or is shown by the other person. */
export type AcceptContactRequest =
  { readonly accountId: string } | { readonly profileId: string } | { readonly code: string; readonly orgId?: string };

type Changed = { readonly contact: ContactJson };
type Many = { readonly contactById: ById<ContactJson> };

export const contactApi = {
  names: { id: 'accountId', byId: 'contactById', one: 'contact', many: 'contacts' },
  read: call<{ readonly accountIdList: readonly string[] }, Many>()({
    url: '/api/v1/contact/detail-multi',
    log: 'Contact multiple detail lookup',
    reasonEnum: reasonEnum('ContactDetailReason'),
    payload: ['contactById'],
  }),
  /** The user's address book, page by page. */
  list: call<
    { readonly limit: number; readonly cursor: string },
    { readonly contacts: readonly ContactJson[]; readonly more: boolean; readonly cursor?: string }
  >()({
    url: '/api/v1/contact/list/own',
    log: 'List own contacts',
    reasonEnum: reasonEnum('ListOwnContactReason'),
    payload: ['contacts'],
  }),
  /** Changes how the user sees a contact. */
  update: call<{ readonly accountId: string } & Partial<Pick<ContactJson, 'firstName' | 'lastName' | 'isFavorite'>>, Changed>()({
    url: '/api/v1/contact/update-own',
    log: 'Updating contact',
    reasonEnum: reasonEnum('UpdateOwnContactReason'),
    payload: ['contact'],
  }),
  /** Returns the accounts that were added and removed. */
  manage: call<
    { readonly contacts: { readonly add: readonly AddressBookEntryJson[]; readonly remove: readonly string[] } },
    { readonly add: readonly string[]; readonly remove: readonly string[] }
  >()({
    url: '/api/v1/contact/update',
    log: 'Manage contacts',
    reasonEnum: reasonEnum('UpdateFilofaxReason'),
    payload: ['add', 'remove'],
  }),
  readEmail: call<{ readonly emailList: readonly string[] }, Many & { readonly notFound: readonly string[] }>()({
    url: '/api/v1/contact/read-email',
    log: 'Contact read by email',
    reasonEnum: reasonEnum('ReadEmailContactReason'),
    payload: ['contactById'],
  }),
  /** The profiles of those who can be reached by chat now, in the events that the user may see. */
  presence: call<object, { readonly online: readonly string[] }>()({
    url: '/api/v1/contact/presence',
    log: 'Presence lookup',
    reasonEnum: reasonEnum('ContactPresenceReason'),
    payload: ['online'],
    isBackground: true,
  }),
  accept: call<AcceptContactRequest, Changed & { readonly profileId: string }>()({
    url: '/api/v1/contact/accept',
    log: 'Accept contact request',
    reasonEnum: reasonEnum('AcceptContactReason', [
      'UNKNOWN_EXT_USER_ID',
      'TICKET_NOT_FOUND',
      'TICKET_NOT_UNIQUE',
      'TICKET_NOT_PERSONALIZED',
      'HYPERLINK_UNSUPPORTED',
      'HYPERLINK_INVALID',
      'HYPERLINK_EXPIRED',
    ]),
    payload: ['contact'],
  }),
};

/** Accounts as the organisers of an event see them. */
export const orgContactApi = {
  names: { id: 'accountId', byId: 'contactById' },
  read: call<{ readonly accountIdList: readonly string[]; readonly auth: { readonly orgId: string } }, Many>()({
    url: '/api/v1/contact/auth/read',
    log: 'Auth read contact',
    reasonEnum: reasonEnum('AuthReadContactReason'),
    payload: ['contactById'],
  }),
};
