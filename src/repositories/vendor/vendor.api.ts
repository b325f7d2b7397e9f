import { type ById, call, FILE_DEADLINE } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import type { MediaChangeJson } from '../media/media-list';
import type { Changes, JsonOf } from '../json-fields';
import type { JoinOrgAuthJson } from '../organization/organization.api';
import type { companyContact, readVendor, vendorProjection, vendorSource } from './vendor-model';

type Fields = JsonOf<typeof vendorProjection> & JsonOf<typeof readVendor> & JsonOf<typeof vendorSource>;

/** An exhibitor or sponsor of an event. Lists bring less than a read does. */
export type VendorJson = Fields & { readonly vendorId: string; readonly mtime: number };

/** What can be set; `null` clears a field. Pictures are sent as the id of their temporary file. */
export type VendorFields = Omit<
  Changes<Fields>,
  | 'subtitle'
  | 'buttons'
  | 'hasVipSpot'
  | 'mapRef'
  | 'quota'
  | 'rating'
  | 'isInLeadList'
  | 'iAmAdmin'
  | 'gallery'
  | 'portfolio'
  | 'subjects'
  | 'form'
  | 'needsApproval'
> & {
  /** Read as `subjects`. */
  readonly businessAreas?: readonly string[];
  readonly gallery?: readonly MediaChangeJson[];
  readonly portfolio?: readonly MediaChangeJson[];
};

/** What a new exhibitor needs, be it empty. */
type Needed = 'description' | 'address' | 'zipCode' | 'city' | 'country' | keyof typeof companyContact;

export interface VendorCreation extends Omit<VendorFields, 'video' | Needed>, Required<Pick<VendorFields, Needed>> {
  /** Its address. */
  readonly video?: string;
}

/** On whose behalf somebody changes an exhibitor: as one of its admins, or as an organiser. */
export interface EditAuthorJson {
  readonly accountId: string;
  readonly isOrganiser: boolean;
}

export interface VendorUpdate extends VendorFields {
  readonly deletePhoto?: true;
  readonly deleteBackgroundImage?: true;
  /** For organisers: they have decided on what was entered by an edit link. What they accept is among the other fields. */
  readonly discardForm?: true;
}

interface OneVendor {
  readonly orgId: string;
  readonly vendorId: string;
}
type Changed = { readonly vendor: VendorJson };
type ReadRequest = { readonly orgId: string; readonly vendorIdList: readonly string[] };
type ReadReply = { readonly vendorById: ById<VendorJson> };

const ReadVendorReason = reasonEnum('ReadVendorReason');

export const vendorApi = {
  names: { id: 'vendorId', byId: 'vendorById', one: 'vendor', many: 'vendors' },
  /** A user who is about to join the event sends their credentials as `auth`. */
  read: call<ReadRequest & { readonly auth?: JoinOrgAuthJson }, ReadReply>()({
    url: '/api/v1/vendor/read',
    log: 'Read vendors',
    reasonEnum: ReadVendorReason,
    payload: ['vendorById'],
  }),
  readSource: call<ReadRequest, ReadReply>()({
    url: '/api/v1/vendor/admin/read',
    log: 'Read vendors to edit',
    reasonEnum: ReadVendorReason,
    payload: ['vendorById'],
  }),
  list: list('list'),
  /** For organisers: includes unpublished exhibitors. */
  adminList: list('admin/list'),
  /** CONFLICT: another exhibitor has the external id; its id is in the reply's `extra`. */
  create: call<{ readonly orgId: string } & VendorCreation, Changed>()({
    url: '/api/v1/vendor/create',
    log: 'Create vendor',
    reasonEnum: reasonEnum('CreateVendorReason', ['CONFLICT']),
    skipRetry: true,
    payload: ['vendor'],
  }),
  update: call<OneVendor & VendorUpdate & { readonly editAuthor: EditAuthorJson }, Changed>()({
    url: '/api/v1/vendor/update',
    log: 'Update vendor',
    reasonEnum: reasonEnum('UpdateVendorReason', ['CONFLICT']),
    payload: ['vendor'],
  }),
  addCsv: call<{ readonly orgId: string; readonly data: string }>()({
    url: '/api/v1/vendor/add-csv',
    log: 'Import vendors',
    reasonEnum: reasonEnum('AddCsvVendorReason', ['INVALID_VALUE', 'INVALID_EXHIBITOR', 'INVALID_SPONSOR', 'INVALID_CSV']),
    skipRetry: true,
    deadline: FILE_DEADLINE,
  }),
  remove: call<OneVendor>()({
    url: '/api/v1/vendor/delete',
    log: 'Delete vendor',
    reasonEnum: reasonEnum('DeleteVendorReason'),
    doneReasons: ['NOT_FOUND'],
  }),
  /** The rating is a whole percentage. LIMIT: the user's credit does not suffice for it. */
  rate: call<OneVendor & { readonly rating?: number; readonly isInLeadList?: boolean }, Changed>()({
    url: '/api/v1/vendor/rating',
    log: 'Rate vendor',
    reasonEnum: reasonEnum('RateVendorReason', ['LIMIT']),
    payload: ['vendor'],
  }),
  sendEditForm: sendForm<{ readonly recipients: readonly string[] }>('edit'),
  sendSpeakerForm: sendForm<{ readonly recipients: readonly string[] }>('speaker'),
  sendLectureForm: sendForm<LectureFormPermissions>('lecture'),
};

/** What the exhibitor may do with its sessions. */
export interface LectureFormPermissions {
  readonly editRoom: boolean;
  readonly editAddSpeaker: boolean;
  readonly editRemoveSpeaker: boolean;
}

function list(path: 'list' | 'admin/list') {
  return call<
    { readonly orgId: string; readonly limit: number; readonly cursor: string | null },
    { readonly vendors: readonly VendorJson[]; readonly more: boolean; readonly cursor?: string }
  >()({ url: `/api/v1/vendor/${path}`, log: 'List vendors', reasonEnum: reasonEnum('ListVendorReason'), payload: ['vendors'] });
}

function sendForm<C extends object>(form: 'edit' | 'speaker' | 'lecture') {
  return call<OneVendor & C, Changed>()({
    url: `/api/v1/vendor/send-${form}-form`,
    log: `Send vendor ${form} form`,
    reasonEnum: reasonEnum('SendVendorFormReason'),
    skipRetry: true,
    payload: ['vendor'],
  });
}
