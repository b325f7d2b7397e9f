import type { Locale } from '@core/locale/locale.api';
import { call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import type { GridRequest, GridRest } from '../grid/grid.api';
import type { VendorJson } from './vendor.api';

/** By which the backend sorts and filters exhibitors. The names are followed by a language, as in `adminName:EN_US`. */
export type VendorColumn =
  | 'adminName'
  | 'displayName'
  | 'isPublished'
  | 'needsApproval'
  | 'extId'
  | 'sponsor'
  | 'exhibitor'
  | 'hall'
  | 'booth'
  | 'isPhotoSet'
  | 'isBackgroundSet'
  | 'isDescriptionSet'
  | 'adminCount'
  | 'staffCount'
  | 'rating'
  | 'formMtime';

/** For organisers: the exhibitors and sponsors of an event, with all that can be edited of them. */
export const vendorGridApi = call<
  /** The locale is that of the names that are searched. */
  GridRequest & { readonly locale: ReturnType<typeof Locale.toJson> },
  GridRest & { readonly vendors: readonly VendorJson[] }
>()({
  url: '/api/v1/vendor/grid',
  log: 'Backend grid for vendors',
  reasonEnum: reasonEnum('GridVendorReason'),
  isBackground: true,
  payload: ['vendors', 'total'],
});
