import type { OrgAnonConfigId, OrgProductId, OrgVendorId } from '@core/ids/org-ids';
import { RegistrationOption } from '@core/session/claims.api';
import type { FormattedText } from '@core/values/formatted-text';
import { type LinkedVendorView, linkedVendorView } from '@features/exhibitors/shared/small-card/vendor-small-card-view';
import type { Viewer } from '@features/participants/shared/contact/contact-buttons';
import { makePersonItemView, type StaffAction, type StaffItemView } from '@features/participants/shared/contact/staff-item';
import type { CatalogModel } from '@repositories/catalog/catalog.service';
import { fromPhotos, fromVideos, type MediaGallery, type Portfolio } from '@repositories/media/media-gallery';
import { isShown, type MediaItem, type MediaList } from '@repositories/media/media-list';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import type { TagLabels } from '@repositories/organization/tag-select/tag-labels';
import type { OrgProfileModel } from '@repositories/org-profile/org-profile.service';
import { isNewProduct, type ProductModel } from '@repositories/product/product.service';
import type { VendorModel } from '@repositories/vendor/vendor.service';
import { type MarkTag, markTags } from '../shared/marks/mark-tag';
import type { VendorClickEvent } from '../shared/vendors/vendors-card.component';

export type ProductDetailEvent =
  | VendorClickEvent
  | { readonly type: 'FAVORITE'; readonly orgProductId: OrgProductId; readonly isFavorite: boolean }
  | { readonly type: 'EDIT'; readonly orgProductId: OrgProductId; readonly orgVendorId?: OrgVendorId }
  | { readonly type: 'STAFF'; readonly action: StaffAction }
  /** A picture or a video shows full screen. Without an item, it has been closed. */
  | { readonly type: 'GALLERY_VIEWED'; readonly item?: MediaItem }
  | { readonly type: 'PORTFOLIO_REGISTER'; readonly orgAnonConfigId: OrgAnonConfigId };

export interface ProductDetailView {
  readonly orgProductId: OrgProductId;
  readonly name: string;
  readonly subtitle: string;
  readonly photo?: string;
  readonly isPublished: boolean;
  readonly isNew: boolean;
  readonly marks: readonly MarkTag[];
  readonly description: FormattedText;
  readonly vendors: readonly LinkedVendorView[];
  /** Whom to ask about it. */
  readonly staff: readonly StaffItemView[];
  /** Some of the exhibitors or contact persons are still loading. */
  readonly isAwaitingPeople: boolean;
  readonly photos?: MediaGallery;
  readonly videos?: MediaGallery;
  readonly portfolio?: Portfolio;
  /** Set for a visitor, who has to register before a download. */
  readonly orgAnonConfigId?: OrgAnonConfigId;
  /** Undefined while it is not known. */
  readonly isFavorite?: boolean;
  /** Set for those who may edit the product: the exhibitor for whom they do so, or none for organisers. */
  readonly editor?: { readonly orgVendorId?: OrgVendorId };
}

export interface ProductData {
  readonly product: ProductModel;
  readonly vendors: readonly (VendorModel | undefined)[];
  readonly staff: readonly (OrgProfileModel | undefined)[];
  readonly isFavorite: boolean | undefined;
  readonly catalog: CatalogModel | undefined;
  readonly markLabels: TagLabels | undefined;
  readonly viewer: Viewer & { readonly organization: OrganizationModel | undefined };
}

/** Whatever is still loading, or could not be loaded, is left out. */
export function makeProductDetail({ product, isFavorite, catalog, markLabels, viewer, ...rest }: ProductData): ProductDetailView {
  const { orgProductId, name, subtitle, photo, isPublished, description, gallery, portfolio } = product;
  const { organization, anon, now } = viewer;
  const vendors = rest.vendors.flatMap((vendor) => (vendor?.isNormal() ? vendor : []));
  return {
    orgProductId,
    name,
    subtitle,
    photo,
    isPublished,
    isNew: !!organization?.isNormal() && isNewProduct(product, organization, now),
    marks: catalog && markLabels ? markTags(product.marks, markLabels, catalog.markSelect) : [],
    description,
    vendors: vendors.map((vendor) => linkedVendorView(vendor, organization)),
    staff: rest.staff.flatMap((person) => (person?.isNormal() ? contactPerson(person, vendors, viewer) : [])),
    isAwaitingPeople: [...rest.vendors, ...rest.staff].includes(undefined),
    photos: unlessEmpty(fromPhotos(gallery.config, gallery.items)),
    // All videos are among the others: a product shows none apart from them.
    videos: unlessEmpty(fromVideos({ ...gallery.config, teaser: false }, gallery.items)),
    portfolio: unlessEmpty(portfolio),
    orgAnonConfigId: anon && anon.registrationOption !== RegistrationOption.NONE ? anon.getId() : undefined,
    isFavorite,
    editor: editorOf(vendors, organization),
  };
}

function unlessEmpty<L extends MediaList>(list: L): L | undefined {
  return list.items.some(isShown) ? list : undefined;
}

/** The exhibitor that a person works for decides how they can be contacted. */
function contactPerson(person: OrgProfileModel, vendors: readonly VendorModel[], viewer: Viewer): StaffItemView {
  const employer = vendors.find(({ staff }) => staff.includes(person.profileId));
  return makePersonItemView(person, viewer, employer && { chat: employer.staffCanChat, meet: employer.staffCanMeet });
}

function editorOf(vendors: readonly VendorModel[], organization: OrganizationModel | undefined): ProductDetailView['editor'] {
  if (organization?.iAmAdmin) return {};
  const own = vendors.find(({ iAmAdmin }) => iAmAdmin);
  return own && { orgVendorId: own.orgVendorId };
}
