import { inject } from '@angular/core';
import { OrgCatalogId } from '@core/ids/org-ids';
import { AccountJwt, type Jwt, OrgAnonJwt } from '@core/session/jwt';
import { LoginService } from '@core/session/login.service';
import { type EnumValue, stringEnum } from '@core/values/string-enum';
import { count, flag, forOrganisers, list, object, oneOf, text, type ValueOf } from '../json-fields';

/** Who may call an exhibitor, or chat with it. */
export const VendorAccess = stringEnum('VendorAccess', ['NONE', 'REGISTERED_USERS', 'ANONYMOUS_USERS', 'REGISTERED_AND_ANONYMOUS_USERS']);
export type VendorAccess = EnumValue<typeof VendorAccess>;

export function isOpenTo(access: VendorAccess, jwt: Jwt | undefined): boolean {
  switch (access) {
    case VendorAccess.NONE:
      return false;
    case VendorAccess.REGISTERED_USERS:
      return jwt instanceof AccountJwt;
    case VendorAccess.ANONYMOUS_USERS:
      return jwt instanceof OrgAnonJwt;
    case VendorAccess.REGISTERED_AND_ANONYMOUS_USERS:
      return !!jwt;
  }
}

const inCatalog = { catalogId: text };
const orgCatalogId = ({ catalogId }: { readonly catalogId: string }, orgId: string) => ({
  orgCatalogId: OrgCatalogId.make(orgId, catalogId),
});

/** The products that an exhibitor may show in a catalogue, and what each of them may have. */
const productPerk = object(
  { ...inCatalog, maxCount: count, imageLimit: count, videoLimit: count, audioLimit: count, documentLimit: count },
  orgCatalogId,
);
export type ProductPerk = ValueOf<typeof productPerk>;

/** What an exhibitor may do, by the package that it bought. */
export const vendorQuota = object(
  {
    dashboardV2: object({ isAggregatedAnalyticsEnabled: flag, isPersonalizedAnalyticsEnabled: flag }),
    directCallV2: oneOf(VendorAccess, VendorAccess.NONE),
    vendorChat: oneOf(VendorAccess, VendorAccess.NONE),
    /** Viewing these adds the visitor to the exhibitor's lead list, after asking for consent. */
    leadList: object({ profile: flag, gallery: flag, portfolio: flag }),
    /** What the exhibitor learns of those who visit its page, as the backend sends it. */
    visitors: (json?: unknown) => json,
    products: forOrganisers(list(productPerk)),
    /** The most marks in each catalogue. */
    markLimits: forOrganisers(list(object({ ...inCatalog, limit: count }, orgCatalogId))),
  },
  ({ dashboardV2: dashboard, directCallV2: directCall, vendorChat }) => {
    const { jwt } = inject(LoginService);
    return {
      dashboard,
      ...dashboard,
      directCall,
      isDirectCallEnabled: isOpenTo(directCall, jwt),
      isVendorChatEnabled: isOpenTo(vendorChat, jwt),
    };
  },
);
