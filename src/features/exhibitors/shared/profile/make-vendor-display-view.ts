/*
 * Turns one exhibitor, its organisation and the separately loaded data around them into a plain
 * view object with one entry per section of the profile. makeVendorDisplayView first settles the
 * audience, reduces it to an admin flag and hands that flag to one helper per section. The helpers
 * only read the input, so the view can be built again whenever something more has loaded. A helper
 * answers undefined, or an empty list for products, when its section has nothing to show; several
 * keep an empty section for admins, who can fill it. The staff section is built before the header,
 * which takes a button from it.
 */
import type { ChatId } from '@core/ids/chat-id';
import type { OrgAnonConfigId } from '@core/ids/org-ids';
import { RegistrationOption } from '@core/session/claims.api';
import type { EntityModel } from '@core/store/model';
import type { StatusArray } from '@core/store/status-array';
import type { Country } from '@core/values/country';
import type { Viewer } from '@features/participants/shared/contact/contact-buttons';
import { socialLinks, websiteOf } from '@features/participants/shared/contact/profile-links';
import { makeStaffItemView, type StaffItemView } from '@features/participants/shared/contact/staff-item';
import { type MarkTag, markTags } from '@features/products/shared/marks/mark-tag';
import type { CatalogModel } from '@repositories/catalog/catalog.service';
import type { ContactModel } from '@repositories/contact/contact.service';
import type { Participants } from '@repositories/contact/participants.service';
import type { CraftConfigModel } from '@repositories/craft-config/craft-config.service';
import type { MapFeatureModel } from '@repositories/map/map-feature.service';
import { fromPhotos, fromVideos, galleryView, type MediaGallery, packageLimitText } from '@repositories/media/media-gallery';
import { isEditable, isShown, type MediaKind, type MediaList, remaining } from '@repositories/media/media-list';
import type { OrgProfileModel } from '@repositories/org-profile/org-profile.service';
import { MapAvailability, VendorRatingSystem } from '@repositories/organization/organization-model';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import type { TagLabels } from '@repositories/organization/tag-select/tag-labels';
import { isNewProduct, type ProductModel } from '@repositories/product/product.service';
import type { VendorDashboard } from '@repositories/vendor/vendor-dashboard.service';
import { hallAndBoothLabel } from '@repositories/vendor/hall-and-booth-label';
import { VendorAccess } from '@repositories/vendor/vendor-quota';
import type { VendorModel, VendorProjection, VendorSource } from '@repositories/vendor/vendor.service';
import { answersTo } from '@ui-kit/custom-fields/answers';
import type { Fact } from '@ui-kit/layout/facts.component';
import type { Guard } from '@ui-kit/media/guard';
import { spentUnits } from '../rating/vendor-rating-view';
import { linkedVendorView } from '../small-card/vendor-small-card-view';
import { accountViews, pendingViews } from './account-views';
import { questionsTo } from '../questions/questions';
import {
  type VendorContactInfoView,
  type VendorDisplayAudience,
  type VendorDisplayView,
  type VendorGalleryView,
  type VendorHeaderView,
  type VendorLocationView,
  type VendorPortfolioView,
  type VendorProductsView,
  type VendorProfileStatsView,
  type VendorStaffView,
  type VendorVideoGalleryView,
  vendorEditSections,
} from './vendor-display-view';

/** In pixels. */
const COVER_WIDTH = 2320;

export interface VendorDisplayInput {
  /** Its admins also have its answers to the organisers. */
  readonly vendor: VendorModel & Partial<Pick<VendorSource, 'customData'>>;
  readonly organization: OrganizationModel;
  /**
   * Its anon has three states that matter here: undefined while that is not known yet, false for
   * somebody with an account, and an object for a visitor, whose registration option tells whether
   * an account can be had.
   */
  readonly viewer: Viewer;
  /** What an admin has chosen to see; it has no effect for others. */
  readonly selectedAudience?: VendorDisplayAudience;
  /** The exhibitor is shown where it is edited, also by people who came by an edit link. */
  readonly isForm?: boolean;
  /** An edit link alone lets the user edit it. */
  readonly isByLink?: boolean;
  readonly isFavorite: boolean | undefined;
  /** Those that the user has given; undefined where participants do not rate exhibitors by stars. */
  readonly stars?: number;
  /**
   * An undefined entry is a member who is not known yet: it keeps the staff section in its loading
   * state and is skipped among those who can be called.
   */
  readonly staff: readonly (OrgProfileModel | undefined)[];
  /** The accounts of admins and invited staff; empty for those who may not see them. */
  readonly accounts: ReadonlyMap<string, ContactModel>;
  /** Who of the pending staff is in the event already; empty for those who may not know. */
  readonly participants: Participants;
  /** Its places on the event's map. */
  readonly places: readonly MapFeatureModel[];
  /**
   * Their trees place the marks of tags: the header uses the trees of all catalogues together, a
   * product section only those of its own catalogue.
   */
  readonly catalogs: readonly CatalogModel[];
  /**
   * Without these no mark becomes a tag, neither in the header nor for products; tags for crafts
   * do not depend on them.
   */
  readonly markLabels: TagLabels | undefined;
  readonly crafts: readonly CraftConfigModel[];
  /**
   * The status matters as much as the array, because numbers and add buttons wait until it is
   * COMPLETE.
   */
  readonly products: StatusArray<ProductModel>;
  /** Undefined while it is loading, false for those who may not see it. */
  readonly dashboard: VendorDashboard | false | undefined;
  /** The profile ids of those who can be called at the moment. */
  readonly callable: ReadonlySet<string>;
  readonly subExhibitors: { readonly vendors: readonly VendorProjection[]; readonly hasMore: boolean };
  readonly superExhibitors: readonly VendorProjection[];
  /** The user's chat with the exhibitor, while somebody there can be reached. */
  readonly chat: { readonly chatId: ChatId; readonly unreadCount: number } | undefined;
  /** Asked before a photo or a video opens. */
  readonly optInRequest: { readonly photo: Guard; readonly video: Guard };
}

/** How values become texts and addresses. */
export interface VendorDisplayFormats {
  readonly country: (country: Country) => string;
  /** Undefined for a link that must not be opened. */
  readonly link: (link: string) => string | undefined;
  readonly resized: (image: string, width: number) => string;
}

/** Organisers see what the exhibitor's admins see. */
export function isVendorAdmin(
  vendor: Pick<VendorModel, 'iAmAdmin'>,
  organization: Pick<OrganizationModel, 'iAmAdmin'> | undefined,
): boolean {
  // An organisation that is still undefined gives no rights, so the answer can turn from false to
  // true once it is there.
  return vendor.iAmAdmin || !!organization?.iAmAdmin;
}

/** Decides what the user sees of an exhibitor. What is still loading, or could not be loaded, is left out. */
export function makeVendorDisplayView(input: VendorDisplayInput, formats: VendorDisplayFormats): VendorDisplayView {
  // Without a choice, those who may administer the exhibitor start in the admin view.
  const { vendor, organization, selectedAudience = 'ADMIN', accounts, chat, subExhibitors } = input;
  // The choice counts only for admins and in forms. A visitor with selectedAudience ADMIN still
  // gets ACTUAL_PARTICIPANT on the normal page, but ADMIN where isForm is set.
  const audience = input.isForm || isVendorAdmin(vendor, organization) ? selectedAudience : 'ACTUAL_PARTICIPANT';
  // False for SIMULATE_PARTICIPANT as well, so a preview goes through the same branches as a real
  // participant's page.
  const isAdmin = audience === 'ADMIN';
  // Helpers read input.isByLink directly, but its value affects their result only when isAdmin is
  // true, and then both flags agree.
  const isByLink = audience !== 'ACTUAL_PARTICIPANT' && !!input.isByLink;
  // Shared by the staff section and by the header, which looks for VIP spot buttons among the
  // finished staff items.
  const staff = staffView(input, isAdmin);
  const linked = (it: VendorProjection) => linkedVendorView(it, organization);
  // Two entries differ for a preview and a real participant: isUnpublished and isByLink follow the
  // audience, not isAdmin. Admins keep an empty description, so that there is something to edit,
  // and those who came by link cannot edit the ADMINS section. The chat button exists whenever
  // there is a chat; the package only decides whether it is enabled.
  return {
    orgVendorId: vendor.orgVendorId,
    audience,
    isUnpublished: audience !== 'ACTUAL_PARTICIPANT' && !vendor.isPublished,
    isByLink,
    editable: isAdmin ? vendorEditSections.filter((it) => !(isByLink && it === 'ADMINS')) : [],
    header: headerView(input, isAdmin, staff, formats),
    location: locationView(input),
    contactInfo: contactInfoView(input, isAdmin, formats),
    description: isAdmin || !vendor.description.isEmpty() ? vendor.description : undefined,
    ...videoViews(input, isAdmin),
    photoGallery: photoGalleryView(input, isAdmin),
    portfolio: portfolioView(input, isAdmin),
    products: productsViews(input, isAdmin),
    staff,
    admins: isAdmin ? { accounts: accountViews(vendor.admins, accounts), isLoading: isAnyUnknown(vendor.admins, accounts) } : undefined,
    questions: isAdmin ? questionsView(input) : undefined,
    availableNow: isAdmin ? undefined : availableNow(input),
    subExhibitors: subExhibitors.vendors.length
      ? { vendors: subExhibitors.vendors.map(linked), hasMore: subExhibitors.hasMore }
      : undefined,
    superExhibitors: unlessEmpty(input.superExhibitors.map(linked)),
    profileStats: isAdmin ? profileStatsView(input) : undefined,
    chatOverlayButton: chat && { ...chat, isEnabled: vendor.quota.isVendorChatEnabled },
  };
}

/**
 * Buttons for participants need a user who is not in the admin view, the download of leads needs
 * the opposite, and the VIP spot is merely hidden from admins.
 */
function headerView(
  input: VendorDisplayInput,
  isAdmin: boolean,
  staff: VendorStaffView | undefined,
  { resized, link }: VendorDisplayFormats,
): VendorHeaderView {
  const { vendor, organization, viewer } = input;
  const { orgVendorId, name, subtitle, photo, backgroundImage, sponsor = '', vendor: exhibitor = '', quota } = vendor;
  const { leadList } = organization.vendorRating;
  // Either the organisation or the exhibitor's own package is enough to collect leads from the
  // profile.
  const collectsLeads = leadList.isEnabled || quota.leadList.profile;
  const orgAnonConfigId = registrationOf(viewer);
  // Visitors who can register count as users: they see the buttons, and the id passed along lets a
  // click lead to registration instead. Visitors who cannot register, and users whose state is not
  // known yet, get none of these buttons.
  const isUser = viewer.anon === false || !!orgAnonConfigId;
  // The download is offered for more than the join button, since leads can also come from the
  // gallery or the portfolio. Organisers who are not admins of the exhibitor see it with isAllowed
  // false. Stars are compared with undefined because 0 is a valid value that must still show the
  // control.
  return {
    orgVendorId,
    name,
    subtitle,
    logo: photo,
    image: backgroundImage && resized(backgroundImage, COVER_WIDTH),
    categories: [organization.sponsorLabels.get(sponsor), organization.vendorLabels.get(exhibitor)].filter((it) => !!it) as string[],
    tags: tagsOf(input),
    isFavorite: input.isFavorite,
    leadListJoin: isUser && !isAdmin && collectsLeads ? { isInLeadList: vendor.isInLeadList, orgAnonConfigId } : undefined,
    leadListDownload:
      isAdmin && !input.isByLink && (collectsLeads || quota.leadList.gallery || quota.leadList.portfolio)
        ? { orgVendorId, isAllowed: vendor.iAmAdmin, chat: false, profile: true }
        : undefined,
    rating:
      isUser && !isAdmin && canBeRated(vendor, organization)
        ? { unit: organization.vendorRating.unit, spent: spentUnits(vendor, organization), orgAnonConfigId }
        : undefined,
    stars: isUser && !isAdmin && input.stars !== undefined ? { own: input.stars, orgAnonConfigId } : undefined,
    vipSpotApply: isAdmin ? undefined : vipSpotApply(staff),
    hasMeetings: !input.isForm,
    buttons: vendor.buttons.filter(({ label, url }) => label && link(url)),
  };
}

/** Where visitors without an account can get one; undefined for everybody else. */
function registrationOf({ anon }: Viewer): OrgAnonConfigId | undefined {
  // Both undefined and false in anon end as undefined here. Callers that must tell an unknown
  // state from an existing account therefore look at viewer.anon themselves.
  return anon && anon.registrationOption !== RegistrationOption.NONE ? anon.getId() : undefined;
}

/** The organisers can name the categories that are rated; otherwise all are. */
function canBeRated({ vendor = '', sponsor = '' }: VendorModel, { vendorRating }: OrganizationModel): boolean {
  const { ratingSystem, limit, exhibitors, sponsors } = vendorRating;
  // With exhibitors ['A'] and no sponsors, an exhibitor of category A can be rated and one of
  // category B with no sponsor category cannot. With both lists empty, isNamed is false but the
  // check for empty lists lets everybody through. A limit of 0 rules out rating in either case.
  const isNamed = exhibitors.includes(vendor) || sponsors.includes(sponsor);
  return ratingSystem === VendorRatingSystem.SCORE && limit > 0 && (isNamed || !(exhibitors.length || sponsors.length));
}

/** Its place in the catalogues, and what it says of itself. */
function tagsOf({ vendor, catalogs, markLabels, crafts }: VendorDisplayInput): readonly MarkTag[] {
  const trees = catalogs.flatMap(({ markSelect }) => markSelect);
  const chosen = vendor.crafts.flatMap((it) => {
    // Both ids have to match, as a craft can be configured separately for each role of an
    // exhibitor.
    const config = crafts.find(({ orgCraftConfigId: id }) => id.craftId === it.craftConfigId && id.vendorRoleId === it.vendorRoleId);
    return it.crafts.flatMap((mark) => {
      // A craft without a configuration or a label is dropped, so no tag appears without a title
      // while the configurations load.
      const title = config?.labels.label(mark);
      return title ? { mark, title, lineage: [] } : [];
    });
  });
  // Marks come before crafts.
  return [...(markLabels ? markTags(vendor.marks, markLabels, trees) : []), ...chosen];
}

function vipSpotApply(staff: VendorStaffView | undefined): VendorHeaderView['vipSpotApply'] {
  // Relies on the buttons that makeStaffItemView has put on each staff item, so the header offers
  // a VIP spot exactly when a shown member does.
  const hosts = (staff?.staff ?? []).filter(({ buttons }) => buttons.some(isVipSpotButton));
  // One label stands for all hosts. If only the second and third member have the button, both
  // become hosts and the second one's label is used.
  const label = hosts[0]?.buttons.find(isVipSpotButton)?.label;
  return label ? { label, staff: hosts } : undefined;
}

function isVipSpotButton({ action }: StaffItemView['buttons'][number]): boolean {
  return action.type === 'VIP_SPOT_APPLY';
}

/**
 * As in `hallAndBoothLabel`: what exhibitors have typed counts only for events without a map. Until its places on the map are there, which may be
 * never without a network, it is the line that lists show.
 */
function locationView({ vendor, organization, places }: VendorDisplayInput): VendorLocationView | undefined {
  const { orgVendorId, hall, booth } = vendor;
  const hasMap = organization.mapConfig.availability === MapAvailability.ENABLED;
  // Places without a primary layer are dropped, as there is no layer to link to. The name is kept
  // only where there is no booth, so a place is not labelled twice.
  const onMap = places.flatMap(({ orgMapFeatureId, primaryLayer, hall, booth, name }) =>
    primaryLayer
      ? { hall, booth, name: booth ? undefined : name, mapRef: { orgMapLayerId: primaryLayer.orgMapLayerId, orgMapFeatureId } }
      : [],
  );
  // Needed only while the event has a map but no usable place has arrived; it may still be
  // undefined, and then the section is left out.
  const listed = hasMap && !onMap.length ? hallAndBoothLabel(vendor, organization) : undefined;
  const typed = !hasMap && (hall || booth) ? [{ hall, booth }] : [];
  // With a map and no places, a label such as 'Hall 3' becomes a single place that has it as its
  // name, with hall and booth empty. As soon as one place is on the map, the real places replace
  // it. Typed values have no mapRef.
  const shown = listed ? [{ hall: '', booth: '', name: listed.label, mapRef: listed.mapRef }] : hasMap ? onMap : typed;
  return shown.length ? { orgVendorId, places: shown } : undefined;
}

function contactInfoView(
  { vendor, organization }: VendorDisplayInput,
  isAdmin: boolean,
  { country, link }: VendorDisplayFormats,
): VendorContactInfoView | undefined {
  const { orgVendorId, address, zipCode, city, email, phone, quota } = vendor;
  // The last field tells admins that anonymous visitors can reach a published exhibitor by chat;
  // it needs both the organisation's anonymous access and the exhibitor's package.
  const view = {
    addressAndZipCode: joined(address, zipCode),
    cityAndCountry: joined(city, vendor.country ? country(vendor.country) : ''),
    website: websiteOf(vendor, link),
    email,
    phone,
    socialLinks: socialLinks(vendor, ['facebook', 'youtube', 'instagram', 'linkedin', 'twitter', 'xing'], link, true),
    isVendorAnonEnabled: isAdmin && vendor.isPublished && organization.isAnonymousAccessEnabled && isOpenToVisitors(quota.vendorChat),
  };
  // Lists count by their length, because an empty array is truthy and would keep a card without
  // content.
  const isShown = Object.values(view).some((it) => (Array.isArray(it) ? it.length : it));
  // Admins get the card even when it is empty, to have a place for editing.
  return isShown || isAdmin ? { orgVendorId, ...view } : undefined;
}

function isOpenToVisitors(access: VendorAccess): boolean {
  return access === VendorAccess.ANONYMOUS_USERS || access === VendorAccess.REGISTERED_AND_ANONYMOUS_USERS;
}

function photoGalleryView(input: VendorDisplayInput, isEditable: boolean): VendorGalleryView | undefined {
  // The parameter isEditable hides the imported function of the same name in this method and in
  // galleryViewOf; the function that checks single items is used in hasPlaceOrItems and
  // countHeader.
  const { config, items } = input.vendor.gallery;
  return galleryViewOf(input, fromPhotos(config, items), 'IMAGE', isEditable);
}

/**
 * The first video is featured, unless there is one from elsewhere. Readers find the others in the gallery, and editors all of them.
 */
function videoViews(input: VendorDisplayInput, isAdmin: boolean): Pick<VendorDisplayView, 'featuredVideo' | 'videoGallery'> {
  const { gallery } = input.vendor;
  // Where the organisation does not allow it, a stored video is treated as absent, and the first
  // one of the gallery can be featured again.
  const video = input.organization.videos.isVendorEnabled ? input.vendor.video : undefined;
  // The gallery gives up a teaser only when no other video takes that place; otherwise its first
  // video would disappear from the list without being featured.
  const videos = fromVideos({ ...gallery.config, teaser: !video }, gallery.items);
  const { teaser } = galleryView(videos);
  const featuredVideo = video ? { video } : teaser && { teaser };
  // Turning the teaser off keeps the featured video in the editors' list. Of three shown videos
  // without one from elsewhere, readers find two in the gallery and editors three.
  const listed = isAdmin ? { ...videos, config: { ...videos.config, teaser: false } } : videos;
  const shown = galleryViewOf(input, listed, 'VIDEO', isAdmin);
  // A reader's gallery can be empty although a video is featured, for instance when the only one
  // is the teaser, so that one must still be returned.
  if (!shown) return { featuredVideo };
  // The warning is about videos that are kept but not shown yet. Choosing a teaser makes sense
  // only from two shown videos on. Both look at videos, not at listed, but the items are the same.
  const videoGallery: VendorVideoGalleryView = {
    ...shown,
    showProcessingWarning: isAdmin && videos.items.some((it) => it.state === 'KEEP' && !isShown(it)),
    allowTeaserSelection: isAdmin && videos.items.filter(isShown).length > 1,
  };
  return { featuredVideo, videoGallery };
}

function galleryViewOf(
  { vendor, optInRequest }: VendorDisplayInput,
  gallery: MediaGallery,
  kind: 'IMAGE' | 'VIDEO',
  isEditable: boolean,
): VendorGalleryView | undefined {
  // Editors see the section while there is an item to edit or room for a new one, so it disappears
  // for them too when the package has no place and nothing is stored. Readers need at least one
  // item in the view.
  if (!(isEditable ? hasPlaceOrItems(gallery, kind) : galleryView(gallery).view.length)) return undefined;
  return {
    orgVendorId: vendor.orgVendorId,
    gallery,
    optInRequest: kind === 'IMAGE' ? optInRequest.photo : optInRequest.video,
    isEditable,
    countHeader: isEditable ? countHeader(gallery, kind) : '',
    limitText: isEditable ? packageLimitText(gallery, kind) : undefined,
  };
}

function portfolioView({ vendor, organization, viewer }: VendorDisplayInput, isEditable: boolean): VendorPortfolioView | undefined {
  const { orgVendorId, portfolio, quota } = vendor;
  // Whether a download is open to the user is not known before.
  if (viewer.anon === undefined || !(isEditable || portfolio.items.some(isShown))) return undefined;
  // This is reached only once viewer.anon is known, for editors too, so an undefined
  // orgAnonConfigId means that there is no registration to offer, not that it is still loading.
  return {
    orgVendorId,
    portfolio,
    locales: organization.locales,
    isEditable,
    countHeader: isEditable ? countHeader(portfolio, 'DOCUMENT') : '',
    orgAnonConfigId: registrationOf(viewer),
    requireOptIn: quota.leadList.portfolio,
  };
}

function hasPlaceOrItems(list: MediaList, kind: MediaKind): boolean {
  // Existing items are enough, so a full package does not take away the means to edit or remove
  // them.
  return list.items.some(isEditable) || remaining(list, kind) > 0;
}

/** How much of the package is used. */
function countHeader(list: MediaList, kind: MediaKind): string {
  const count = list.items.filter(isEditable).length;
  // The total is derived from what is left: 3 editable items and 2 remaining places give '3 / 5'.
  return `${count} / ${count + remaining(list, kind)}`;
}

function productsViews(input: VendorDisplayInput, isAdmin: boolean): readonly VendorProductsView[] {
  const { vendor, organization, catalogs, markLabels, viewer } = input;
  const { orgVendorId, quota } = vendor;
  if (!organization.products.isEnabled) return [];
  // One section per catalogue, in the organisation's order; an empty array from the callback
  // removes a catalogue.
  return organization.products.catalogs.flatMap(({ orgCatalogId, name }) => {
    const { array, status } = input.products;
    // Admins also get unpublished products, which therefore count towards the limit below.
    const products = array.filter((it) => it.orgProductId.orgCatalogId === orgCatalogId && (isAdmin || it.isPublished));
    const perks = isAdmin ? (quota.products ?? []).filter((it) => it.orgCatalogId === orgCatalogId) : [];
    // Several perks can apply to the same catalogue: maxCounts of 5 and 3 allow 8 products
    // together.
    const limit = perks.reduce((sum, { maxCount }) => sum + maxCount, 0);
    const isWhole = status === 'COMPLETE';
    // While products are loading, their number is too low and would offer room that may not exist.
    // With a limit of 8, the buttons of all perks appear at 7 products and none at 8.
    const addButtons = isWhole && products.length < limit ? perks : [];
    // This also hides an empty catalogue from admins when nothing can be added, or while loading.
    if (!products.length && !addButtons.length) return [];
    const trees = catalogs.find((it) => it.orgCatalogId === orgCatalogId)?.markSelect ?? [];
    // The marks of the listed products pass through a Set, so a mark that several of them share
    // becomes one tag. The count is left blank for participants and until the products are
    // complete.
    return {
      orgVendorId,
      orgCatalogId,
      title: name,
      products: products.map((it) => ({
        orgProductId: it.orgProductId,
        name: it.name,
        photo: it.photo,
        isNew: isNewProduct(it, organization, viewer.now),
        isPublished: it.isPublished,
      })),
      productMarks: markLabels ? markTags([...new Set(products.flatMap(({ marks }) => marks))], markLabels, trees) : [],
      isEditable: isAdmin,
      countHeader: isAdmin && isWhole ? `${products.length} / ${limit}` : '',
      addButtons,
    };
  });
}

function staffView(input: VendorDisplayInput, isAdmin: boolean): VendorStaffView | undefined {
  const { vendor, organization, viewer, staff, accounts } = input;
  // For admins the section stays, since they can have pending staff or want to add somebody.
  if (!isAdmin && !staff.length) return undefined;
  const { orgVendorId } = vendor;
  const shown = staff.flatMap((member) => {
    // Members who are unknown or not normal give no item; the unknown ones are accounted for in
    // isLoading.
    if (!member?.isNormal()) return [];
    const view = makeStaffItemView(member, vendor, { ...viewer, organization });
    // Lead lists of single members are only for the exhibitor's own admins: organisers in the
    // admin view and people who came by link get the plain item.
    if (!vendor.iAmAdmin || !isAdmin || input.isByLink) return view;
    const label = $localize`:@@vendor_lib.staff.lead_list:Download chat leads`;
    const action = { type: 'LEAD_LIST', orgProfileId: member.orgProfileId, orgVendorId } as const;
    return { ...view, buttons: [...view.buttons, { label, icon: 'kiv-download' as const, action }] };
  });
  const isLoading = staff.some(isUnknown) || (isAdmin && isAnyUnknown(vendor.staffPending, accounts));
  // Participants lose the section only when it is certain that there is nobody to show. A list of
  // one undefined member gives an empty section that is loading; once that member turns out not to
  // be normal, and not unknown either, the section goes.
  if (!isAdmin && !isLoading && !shown.length) return undefined;
  const title = organization.vendorConfig.staffLabel || $localize`:@@vendor_display_lib.staff_card.title:Staff`;
  // People who came by link are not told who of the pending staff is in the event already.
  const participants = input.isByLink ? undefined : input.participants;
  return { title, staff: shown, staffPending: isAdmin ? pendingViews(vendor.staffPending, accounts, participants) : [], isLoading };
}

/** It is not known who that is, or whether there is anybody. */
function isUnknown(person: Pick<EntityModel, 'isSpecialNetwork'> | undefined): boolean {
  return !person || person.isSpecialNetwork();
}

function isAnyUnknown(accountIds: readonly string[], accounts: ReadonlyMap<string, ContactModel>): boolean {
  // An id without an entry in the map counts as unknown, so the result stays true until each
  // account is there; an empty list of ids gives false.
  return accountIds.some((id) => isUnknown(accounts.get(id)));
}

function questionsView({ vendor, organization }: VendorDisplayInput): readonly Fact[] | undefined {
  // Only admins have customData; without it, every question would wrongly read as unanswered.
  if (!vendor.customData) return undefined;
  const { fields, files } = questionsTo(vendor, organization);
  return unlessEmpty(
    answersTo([...fields, ...files], vendor.customData).map(({ label, text }) => ({
      label,
      text: text || $localize`:@@vendor_display_lib.questions.open:No answer yet`,
    })),
  );
}

/** Users can turn to these directly, where the exhibitor's package includes that. */
function availableNow({ vendor, viewer, staff, callable }: VendorDisplayInput): VendorDisplayView['availableNow'] {
  // Both sides must qualify: the package and the staff's ability to chat on one side, a normal
  // profile of the user's own on the other.
  if (!vendor.quota.isDirectCallEnabled || !vendor.staffCanChat || !viewer.own || !viewer.own.isNormal()) return undefined;
  // Users never see themselves here, and only members in callable remain. The cast holds because
  // the first condition removes undefined entries.
  const present = staff.filter((it) => !!it?.isNormal() && !it.isMyself && callable.has(it.profileId)) as OrgProfileModel[];
  return unlessEmpty(present.map(({ orgProfileId, photo, fullName }) => ({ orgProfileId, photo, fullName })));
}

function profileStatsView({ vendor, organization, dashboard }: VendorDisplayInput): VendorProfileStatsView | undefined {
  // Only false hides the card. An undefined dashboard is passed on, so the card can be there while
  // its numbers load.
  if (dashboard === false) return undefined;
  const { orgVendorId, quota } = vendor;
  // The dashboard counts by the plain catalogId, not by the orgCatalogId that products use.
  const names = new Map(organization.products.catalogs.map(({ catalogId, name }) => [catalogId, name]));
  const views = Object.entries(dashboard?.productViews ?? {}).flatMap(([catalogId, count]) => {
    const name = names.get(catalogId);
    // Counts of a catalogue that the organisation no longer lists, or that has no name, are left
    // out.
    return name ? [[name, count] as const] : [];
  });
  return {
    orgVendorId,
    dashboard,
    productViews: new Map(views),
    isAggregatedDownloadEnabled: quota.isAggregatedAnalyticsEnabled,
    isPersonalizedDownloadEnabled: quota.isPersonalizedAnalyticsEnabled,
  };
}

function joined(...parts: readonly string[]): string {
  // Empty parts leave no stray comma: an empty address and the zip code '8001' give '8001'.
  return parts.filter(Boolean).join(', ');
}

function unlessEmpty<T>(list: readonly T[]): readonly T[] | undefined {
  // Lets a section that would be empty be left out like one that does not exist.
  return list.length ? list : undefined;
}
