import type { ChatId } from '@core/ids/chat-id';
import type {
  OrgAnalyticsId,
  OrgAnonConfigId,
  OrgCatalogId,
  OrgMapFeatureId,
  OrgMapLayerId,
  OrgProductId,
  OrgProfileId,
  OrgVendorId,
} from '@core/ids/org-ids';
import type { SpreadsheetFormat } from '@core/files/org-export.api';
import type { VendorAnalyticsType } from '@core/files/vendor-export.api';
import type { Locale } from '@core/locale/locale.api';
import type { FormattedText } from '@core/values/formatted-text';
import type { ChatOverlayButtonView } from '@features/chat/shared/windows/chat-overlay-button.component';
import type { SocialLinkView, WebsiteView } from '@features/participants/shared/contact/profile-links';
import type { StaffAction, StaffItemView } from '@features/participants/shared/contact/staff-item';
import type { VendorAdminItemView } from '@features/participants/shared/contact/vendor-admin-item.component';
import type { MarkTag } from '@features/products/shared/marks/mark-tag';
import type { MediaGallery, Portfolio } from '@repositories/media/media-gallery';
import type { MediaItem } from '@repositories/media/media-list';
import type { Video } from '@repositories/media/video';
import type { VendorRole } from '@repositories/organization/vendor-role';
import type { ProductPerk } from '@repositories/vendor/vendor-quota';
import type { VendorDashboard } from '@repositories/vendor/vendor-dashboard.service';
import type { Fact } from '@ui-kit/layout/facts.component';
import type { Guard } from '@ui-kit/media/guard';
import type { LinkedVendorView } from '../small-card/vendor-small-card-view';

/** Whose view of the page is shown: an admin's, that of a participant as an admin sees it, or a participant's own. */
export type VendorDisplayAudience = 'ADMIN' | 'SIMULATE_PARTICIPANT' | 'ACTUAL_PARTICIPANT';

/** The parts of the page that have a form of their own. Pictures, files and products are edited in place. */
export const vendorEditSections = ['HEADER', 'DESCRIPTION', 'INFO', 'MARKS', 'STAFF', 'ADMINS', 'QUESTIONS'] as const;
export type VendorEditSection = (typeof vendorEditSections)[number];

/** The page of an exhibitor. A section that is undefined is not shown. */
export interface VendorDisplayView {
  readonly orgVendorId: OrgVendorId;
  readonly audience: VendorDisplayAudience;
  /** Only organisers and its admins find it so far. */
  readonly isUnpublished: boolean;
  /** An edit link alone lets the user edit it: most of that waits for the organisers, and who visits or meets it is not for them. */
  readonly isByLink: boolean;
  /** The sections whose forms the user may open now. */
  readonly editable: readonly VendorEditSection[];
  readonly header: VendorHeaderView;
  readonly location?: VendorLocationView;
  readonly contactInfo?: VendorContactInfoView;
  /** Empty only for admins, who are told that it is missing. */
  readonly description?: FormattedText;
  readonly featuredVideo?: VendorFeaturedVideoView;
  readonly photoGallery?: VendorGalleryView;
  readonly videoGallery?: VendorVideoGalleryView;
  readonly portfolio?: VendorPortfolioView;
  /** One section for each catalogue. */
  readonly products: readonly VendorProductsView[];
  readonly staff?: VendorStaffView;
  /** For admins. */
  readonly admins?: { readonly accounts: readonly VendorAccountView[]; readonly isLoading: boolean };
  /** What the organisers ask of exhibitors, for admins, with the answers so far. */
  readonly questions?: readonly Fact[];
  readonly availableNow?: readonly AvailableNowView[];
  readonly subExhibitors?: SubExhibitorsView;
  readonly superExhibitors?: readonly LinkedVendorView[];
  readonly profileStats?: VendorProfileStatsView;
  readonly chatOverlayButton?: ChatOverlayButtonView;
}

export interface VendorHeaderView {
  readonly orgVendorId: OrgVendorId;
  readonly name: string;
  readonly subtitle: string;
  readonly logo?: string;
  /** The cover. */
  readonly image?: string;
  /** Its categories as a sponsor and as an exhibitor. */
  readonly categories: readonly string[];
  readonly tags: readonly MarkTag[];
  /** Undefined while it is not known. */
  readonly isFavorite?: boolean;
  /** Lets the user ask for information. */
  readonly leadListJoin?: { readonly isInLeadList: boolean; readonly orgAnonConfigId?: OrgAnonConfigId };
  readonly leadListDownload?: Omit<LeadListDownloadEvent, 'type'>;
  /** Lets the user give the exhibitor some of their credit. */
  readonly rating?: { readonly unit: string; readonly spent?: number; readonly orgAnonConfigId?: OrgAnonConfigId };
  /** Lets the user give the exhibitor stars; 0 until they have given some. */
  readonly stars?: { readonly own: number; readonly orgAnonConfigId?: OrgAnonConfigId };
  /** Lets the user ask for a meeting at its networking table, with one of the staff. */
  readonly vipSpotApply?: VipSpotView;
  /** False where the exhibitor is edited. */
  readonly hasMeetings: boolean;
  /** Links of the exhibitor's own. */
  readonly buttons: readonly { readonly label: string; readonly url: string }[];
}

export interface VipSpotView {
  readonly label: string;
  /** Those who can be met. */
  readonly staff: readonly StaffItemView[];
}

export interface VendorLocationView {
  readonly orgVendorId: OrgVendorId;
  /** Those on the event's map can be clicked. */
  readonly places: readonly VendorPlaceView[];
}

export interface VendorPlaceView {
  readonly hall: string;
  readonly booth: string;
  /** Of a place that has no number. */
  readonly name?: string;
  readonly mapRef?: { readonly orgMapLayerId: OrgMapLayerId; readonly orgMapFeatureId: OrgMapFeatureId };
}

export interface VendorContactInfoView {
  readonly orgVendorId: OrgVendorId;
  readonly addressAndZipCode: string;
  readonly cityAndCountry: string;
  readonly website?: WebsiteView;
  readonly email: string;
  readonly phone: string;
  readonly socialLinks: readonly SocialLinkView[];
  /** Visitors without an account can chat with it. Set for admins, who can copy the link to the page for them. */
  readonly isVendorAnonEnabled: boolean;
}

/** One of the two is set. */
export interface VendorFeaturedVideoView {
  readonly video?: Video;
  /** The first video of the gallery. */
  readonly teaser?: MediaItem;
}

export interface VendorGalleryView {
  readonly orgVendorId: OrgVendorId;
  readonly gallery: MediaGallery;
  /** Asked before an item opens. */
  readonly optInRequest: Guard;
  readonly isEditable: boolean;
  /** How much of the package is used, for those who may edit; else empty. */
  readonly countHeader: string;
  /** Tells those who may edit why they can add nothing. */
  readonly limitText?: string;
}

export interface VendorVideoGalleryView extends VendorGalleryView {
  readonly showProcessingWarning: boolean;
  readonly allowTeaserSelection: boolean;
}

export interface VendorPortfolioView {
  readonly orgVendorId: OrgVendorId;
  readonly portfolio: Portfolio;
  /** Of the documents' titles; the main one first. */
  readonly locales: readonly Locale[];
  readonly isEditable: boolean;
  readonly countHeader: string;
  /** Set for a visitor, who has to register before a download. */
  readonly orgAnonConfigId?: OrgAnonConfigId;
  /** A download asks whether the exhibitor may get in touch. */
  readonly requireOptIn: boolean;
}

/** The products in one catalogue. */
export interface VendorProductsView {
  readonly orgVendorId: OrgVendorId;
  readonly orgCatalogId: OrgCatalogId;
  readonly title: string;
  readonly products: readonly VendorProductView[];
  readonly productMarks: readonly MarkTag[];
  readonly isEditable: boolean;
  readonly countHeader: string;
  /** The packages of which products can be added. */
  readonly addButtons: readonly ProductPerk[];
}

export interface VendorProductView {
  readonly orgProductId: OrgProductId;
  readonly name: string;
  readonly photo?: string;
  readonly isNew: boolean;
  readonly isPublished: boolean;
}

/** Both lists are empty only for admins, who are told so. */
export interface VendorStaffView {
  /** What the event calls them. */
  readonly title: string;
  readonly staff: readonly StaffItemView[];
  readonly staffPending: readonly VendorPendingView[];
  /** Some of the staff are still loading. */
  readonly isLoading: boolean;
}

export interface VendorAccountView extends VendorAdminItemView {
  readonly accountId: string;
}

/** Somebody who was invited and has not joined the event yet, or of whom nobody has confirmed that they work there. */
export interface VendorPendingView extends VendorAccountView {
  /** The profile of somebody to whom an organiser or one of the exhibitor's admins has to agree. */
  readonly toConfirm?: string;
}

/** Whether somebody works for the exhibitor. */
export interface StaffAnswer {
  readonly accountId: string;
  readonly profileId: string;
  readonly isAccepted: boolean;
}

/** A member of the staff who can be reached at the moment. */
export interface AvailableNowView {
  readonly orgProfileId: OrgProfileId;
  readonly photo?: string;
  readonly fullName: string;
}

export interface SubExhibitorsView {
  readonly vendors: readonly LinkedVendorView[];
  readonly hasMore: boolean;
}

export interface VendorProfileStatsView {
  readonly orgVendorId: OrgVendorId;
  /** Undefined while it is loading. */
  readonly dashboard?: VendorDashboard;
  /** By the names of the catalogues. */
  readonly productViews: ReadonlyMap<string, number>;
  readonly isAggregatedDownloadEnabled: boolean;
  readonly isPersonalizedDownloadEnabled: boolean;
}

/** A new gallery or new documents to save. PHOTO and VIDEO hold only the items of their kind. */
export type VendorGalleryEvent =
  | { readonly type: 'PHOTO' | 'VIDEO'; readonly orgVendorId: OrgVendorId; readonly gallery: MediaGallery }
  | { readonly type: 'PORTFOLIO_EDIT'; readonly orgVendorId: OrgVendorId; readonly portfolio: Portfolio };

export type ProductGalleryEvent =
  | { readonly type: 'VIEW'; readonly orgProductId: OrgProductId }
  | { readonly type: 'EDIT'; readonly orgProductId: OrgProductId; readonly orgVendorId: OrgVendorId }
  | { readonly type: 'CREATE'; readonly productPerk: ProductPerk; readonly orgVendorId: OrgVendorId }
  | { readonly type: 'PUBLISH'; readonly orgProductId: OrgProductId; readonly isPublished: boolean }
  /** Takes the product away from this exhibitor. */
  | { readonly type: 'DELETE'; readonly orgProductId: OrgProductId; readonly orgVendorId: OrgVendorId };

export interface LeadListDownloadEvent {
  readonly type: 'LEAD_LIST_DOWNLOAD';
  readonly orgVendorId: OrgVendorId;
  /** False for organisers, who are told that only the exhibitor's admins can download it. */
  readonly isAllowed: boolean;
  /** What it includes. */
  readonly chat: boolean;
  readonly profile: boolean;
}

export interface PortfolioItemClickEvent {
  readonly type: 'PORTFOLIO_ITEM_CLICK';
  readonly orgVendorId: OrgVendorId;
  readonly requireOptIn: boolean;
  readonly item: MediaItem;
}

/** What the header and the cards of the page emit. */
export type VendorDisplayEvent =
  | { readonly type: 'FAVORITE'; readonly orgVendorId: OrgVendorId; readonly isFavorite: boolean }
  | { readonly type: 'LEAD_LIST'; readonly orgVendorId: OrgVendorId; readonly isInLeadList: boolean }
  | LeadListDownloadEvent
  | { readonly type: 'REGISTER_ANON'; readonly orgAnonConfigId: OrgAnonConfigId }
  | { readonly type: 'RATING'; readonly orgVendorId: OrgVendorId }
  | { readonly type: 'STARS'; readonly orgVendorId: OrgVendorId; readonly stars: number }
  | { readonly type: 'VIP_SPOT_APPLY'; readonly vipSpot: VipSpotView }
  | { readonly type: 'DISPLAY_AUDIENCE'; readonly audience: VendorDisplayAudience }
  | { readonly type: 'COPY_ANON_LINK'; readonly orgVendorId: OrgVendorId }
  | {
      readonly type: 'MAP_LINK_CLICK';
      readonly orgVendorId: OrgVendorId;
      readonly orgMapLayerId: OrgMapLayerId;
      readonly orgMapFeatureId: OrgMapFeatureId;
    }
  /** A row of the staff. */
  | { readonly type: 'STAFF'; readonly action: StaffAction }
  /** Somebody who is available now. */
  | { readonly type: 'STAFF_CLICK'; readonly orgProfileId: OrgProfileId }
  | ({ readonly type: 'STAFF_ANSWER' } & StaffAnswer)
  | { readonly type: 'VENDOR_CLICK'; readonly orgVendorId: OrgVendorId; readonly vendorRole: VendorRole }
  | { readonly type: 'SUB_EXHIBITORS_MORE' }
  /** A picture or video shows full screen. Without an id, it has been closed. */
  | { readonly type: 'MEDIA_VIEW'; readonly orgAnalyticsId?: OrgAnalyticsId }
  | PortfolioItemClickEvent
  | { readonly type: 'EDIT_SECTION'; readonly section: VendorEditSection; readonly orgVendorId: OrgVendorId }
  | { readonly type: 'GALLERY'; readonly action: VendorGalleryEvent }
  | { readonly type: 'PRODUCT'; readonly action: ProductGalleryEvent }
  | {
      readonly type: 'STATS_DOWNLOAD';
      readonly orgVendorId: OrgVendorId;
      readonly analyticsType: VendorAnalyticsType;
      readonly format: SpreadsheetFormat;
    }
  | { readonly type: 'OPEN_CHAT'; readonly chatId: ChatId };
