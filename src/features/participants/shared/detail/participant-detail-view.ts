/*
 * Turns the models of a person into the plain view of their profile. There is a maker for a person
 * in an event, for one of whom only list data is known, and for one outside of events. Each
 * spreads a card from profile-card-view and then its own fields, so later values win; the two
 * smaller ones start from noDetails, which supplies empty values for the rest. The website, the
 * social profiles and the answers to link questions pass through formats.link, and what it refuses
 * is left out. The functions load nothing themselves.
 */
import { OrgProfileId, type OrgVendorId } from '@core/ids/org-ids';
import type { Absence } from '@core/store/absence';
import type { Day } from '@core/time/day.api';
import type { Country } from '@core/values/country';
import { FormattedText } from '@core/values/formatted-text';
import { type LinkedVendorView, linkedVendorView } from '@features/exhibitors/shared/small-card/vendor-small-card-view';
import type { SpeakerRatingEvent, SpeakerRatingState } from '@features/programme/shared/rating/speaker-rating-state';
import type { ContactModel } from '@repositories/contact/contact.service';
import type { FullProfileModel } from '@repositories/full-profile/full-profile.service';
import type { MediaGallery, Portfolio } from '@repositories/media/media-gallery';
import { isShown } from '@repositories/media/media-list';
import type { OrgProfileModel, OrgProfileProjection } from '@repositories/org-profile/org-profile.service';
import { categoryLabel } from '@repositories/organization/category-label';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import type { VendorRole } from '@repositories/organization/vendor-role';
import type { VendorProjection } from '@repositories/vendor/vendor.service';
import type { AudioPlayerView } from '../audio/audio-player.component';
import { listedCard, participantCard, type ParticipantCardInput, plainCard, type ProfileCardView } from '../card/profile-card-view';
import type { ContactAction } from '../contact/contact-buttons';
import { type SocialLinkView, socialLinks, websiteOf, type WebsiteView } from '../contact/profile-links';
import type { KeywordTag } from '../matching/keyword-tag';
import { type Interest, ProfileInterestMatcher } from '../matching/profile-interest-matcher';

/** The whole profile of a person, or as much of it as is known. */
export interface ParticipantDetailView extends ProfileCardView {
  /** Why there is only what lists show of the person. */
  readonly missing?: Absence;
  readonly profileId: string;
  /** Missing outside of events. */
  readonly orgProfileId?: OrgProfileId;
  readonly canBeBlocked: boolean;
  /** The user organises the event in which the person speaks. */
  readonly canBeEdited: boolean;
  /** The labels of the person's categories in the event. */
  readonly categories: readonly string[];
  /** Of a contact of the user. */
  readonly email?: string;
  readonly website?: WebsiteView;
  readonly socialLinks: readonly SocialLinkView[];
  /** The answers to the event's own questions for links, named by the questions. */
  readonly ownLinks: readonly WebsiteView[];
  /** The question that the text answers. */
  readonly question: string;
  readonly text: FormattedText;
  /**
   * Empty unless the person is a speaker.
   */
  readonly biography: FormattedText;
  readonly interests: readonly InterestView[];
  /** The exhibitors that the person works for. */
  readonly vendors: readonly LinkedVendorView[];
  readonly rating?: SpeakerRatingState;
  readonly media: MediaView;
  /** Outside of events: those that the user and the person are both in. */
  readonly commonEvents: readonly CommonEventView[];
}

export interface CommonEventView {
  /** The person in that event. */
  readonly orgProfileId: OrgProfileId;
  readonly name: string;
  readonly logo?: string;
}

/** The pictures, documents and recordings that a person shows in every event. */
export interface MediaView {
  readonly gallery?: MediaGallery;
  readonly portfolio?: Portfolio;
  readonly audio?: AudioPlayerView;
}

/** What the person has answered to a question of the event. */
export interface InterestView {
  readonly title: string;
  readonly tags: readonly KeywordTag[];
}

export type ParticipantDetailEvent =
  | { readonly type: 'CONTACT'; readonly action: ContactAction }
  | { readonly type: 'MARK_FAVORITE'; readonly orgProfileId: OrgProfileId; readonly isFavorite: boolean }
  | { readonly type: 'OPEN_MENU'; readonly button: EventTarget | null; readonly person: ParticipantDetailView }
  | { readonly type: 'RATE'; readonly action: SpeakerRatingEvent }
  | { readonly type: 'VENDOR_CLICK'; readonly orgVendorId: OrgVendorId; readonly vendorRole: VendorRole }
  | { readonly type: 'EDIT_SPEAKER' | 'OPEN_IN_EVENT'; readonly orgProfileId: OrgProfileId }
  | { readonly type: 'RETRY' | 'OPEN_LIST' | 'REGISTER' };

/** How the values of a profile become texts and links. */
export interface DetailFormats {
  readonly day: (day: Day) => string;
  readonly country: (country: Country) => string;
  /** Undefined for a link that must not be opened. */
  readonly link: (link: string) => string | undefined;
}

export interface ParticipantDetailInput extends ParticipantCardInput {
  readonly media: MediaView;
  readonly contact: ContactModel | undefined;
  readonly vendors: readonly VendorProjection[];
  readonly rating: SpeakerRatingState | undefined;
  readonly isLoggedIn: boolean;
}

/** A person in an event. */
export function makeParticipantDetail(input: ParticipantDetailInput, formats: DetailFormats): ParticipantDetailView {
  const { profile, own, organization, deployment, media, contact } = input;
  const { isMyself, isSpeaker, markdown, bioMarkdown } = profile;
  // Matching compares two profiles, so it needs the user's own one in a normal state and the
  // organization. Otherwise there is no matcher and interests becomes an empty list.
  const matcher = organization && own?.isNormal() ? new ProfileInterestMatcher(profile, own, organization, deployment) : undefined;
  // listedFields must follow the card, because its lines and other fields of the same name replace
  // those of the card. The portfolio is removed unless the event has enabled it, also while the
  // organization is undefined; gallery and audio stay.
  return {
    ...participantCard(input),
    ...listedFields(profile, input),
    canBeEdited: isSpeaker && !!organization?.iAmAdmin,
    email: isMyself ? undefined : emailOf(contact),
    website: websiteOf(profile, formats.link),
    socialLinks: socialLinks(profile, ['facebook', 'instagram', 'linkedin', 'xing', 'twitter'], formats.link),
    ownLinks: ownLinks(profile, organization, formats),
    question: questionOf(profile, organization),
    text: markdown,
    biography: isSpeaker ? bioMarkdown : FormattedText.makeEmpty(),
    interests: [...(matcher?.header ?? []), ...(matcher?.interests ?? [])].map((it) => interestView(it, formats)),
    vendors: input.vendors.map((vendor) => linkedVendorView(vendor, organization)),
    rating: input.rating,
    media: organization?.pageConfig.portfolio.isEnabled ? media : { ...media, portfolio: undefined },
    commonEvents: [],
  };
}

/** Somebody in an event, as far as lists tell. */
export function makeListedDetail(
  profile: OrgProfileProjection,
  input: Pick<ParticipantDetailInput, 'organization' | 'isFavorite' | 'isLoggedIn'>,
  missing: Absence,
): ParticipantDetailView {
  // noDetails comes first, so that whatever the card and the list data know replaces the empty
  // values.
  return { ...noDetails, ...listedCard(profile, input), ...listedFields(profile, input), missing };
}

/** A person outside of events. */
export function makeIndependentDetail(
  profile: FullProfileModel,
  { contact, isLoggedIn, locale, call }: Pick<ParticipantDetailInput, 'contact' | 'isLoggedIn' | 'locale' | 'call'>,
  formats: DetailFormats,
): ParticipantDetailView {
  const { profileId, isMyself, orgOverviewById } = profile;
  // On the user's own profile the list stays empty instead of naming all of their events.
  const events = isMyself ? [] : [...orgOverviewById.values()].map((it) => it.organization);
  return {
    ...noDetails,
    ...plainCard(profile, locale, call),
    profileId,
    canBeBlocked: isLoggedIn && !isMyself,
    email: emailOf(contact),
    website: websiteOf(profile, formats.link),
    media: mediaView(profile),
    commonEvents: events.map(({ orgId, name, logo }) => ({ orgProfileId: OrgProfileId.make(orgId, profileId), name, logo })),
  };
}

/**
 * Shared by all views made from it, so its lists and texts must not be changed in place. The
 * functions above may use it although it is declared below them, because they run only after the
 * module has loaded.
 */
const noDetails = {
  ...{ canBeEdited: false, categories: [], socialLinks: [], ownLinks: [], question: '' },
  ...{ text: FormattedText.makeEmpty(), biography: FormattedText.makeEmpty(), interests: [], vendors: [], media: {}, commonEvents: [] },
};

/** What lists tell, and cards do not show like this. */
function listedFields(
  { orgProfileId, jobTitle, companyName, isMyself, category, categories }: OrgProfileProjection,
  { organization, isLoggedIn }: Pick<ParticipantDetailInput, 'organization' | 'isLoggedIn'>,
) {
  // The Set keeps the first occurrence, which puts the main category in front and names it once:
  // press with the categories town, press and removed gives press, town, removed.
  const keys = new Set([...(category ? [category] : []), ...categories]);
  // A category without a label gives an empty array, which flatMap drops; an empty job title or
  // company leaves no line.
  return {
    orgProfileId,
    profileId: orgProfileId.profileId,
    lines: [jobTitle, companyName].filter(Boolean),
    categories: [...keys].flatMap((key) => categoryLabel(organization, key) || []),
    canBeBlocked: isLoggedIn && !isMyself,
  };
}

function ownLinks({ customData }: OrgProfileModel, organization: OrganizationModel | undefined, formats: DetailFormats) {
  // Follows the order of the event's fields, not that of the answers. Without an organization
  // there are no fields to go through.
  return (organization?.customFields.filtered('profileLink') ?? []).flatMap((field): readonly WebsiteView[] => {
    const value = customData.forField(field)?.value;
    // An empty or missing answer stays falsy and never reaches formats.link; a refused address
    // comes back undefined. Both leave out the field, so talks.example is listed under its label,
    // but javascript:alert(1) is not.
    const link = value && formats.link(`${value}`);
    return link ? [{ name: field.label, link }] : [];
  });
}

function questionOf({ category = '' }: OrgProfileModel, organization: OrganizationModel | undefined): string {
  // The first matching question wins, so a general one placed first hides those for certain
  // categories. A person without a category is looked up with an empty string.
  const question = organization?.onboardForm.forms.find((it) => it.kind === 'OnboardFormText' && it.isShownTo(category));
  // With || an empty title also falls back to the general question.
  return question?.title || $localize`:@@participant_lib.detail.question:Why am I at this event?`;
}

function emailOf(contact: ContactModel | undefined): string | undefined {
  return contact?.isNormal() && contact.isOwn ? contact.email : undefined;
}

function interestView(interest: Interest, { day, country }: DetailFormats): InterestView {
  const { title } = interest;
  // There is no default branch: with strict null checks a new kind of interest fails to compile
  // here until it has a case.
  switch (interest.kind) {
    case 'KeywordInterest':
      return { title, tags: interest.tags };
    case 'VisitDaysInterest':
      return { title, tags: interest.days.map((it) => ({ keyword: `${it.day}`, label: day(it.day), isMatch: it.isMatch })) };
    case 'GeoRegionInterest': {
      const { regions, isCountryMatch } = interest;
      const home = interest.country ? [{ keyword: 'country', label: country(interest.country), isMatch: isCountryMatch }] : [];
      return { title, tags: [...home, ...regions.map((it) => ({ keyword: it.region, label: `🌍 ${it.label}`, isMatch: it.isMatch }))] };
    }
  }
}

/** Undefined stands for a profile that is loading, or that the user may not see. */
export function mediaView(profile?: FullProfileModel): MediaView {
  // Covers both undefined and a profile that is not normal; only after this check are portfolio
  // and gallery read.
  if (!profile?.isNormal()) return {};
  const { profileId, portfolio, gallery } = profile;
  // Recordings are kept in the gallery beside the pictures; here they are told apart by kind, and
  // what isShown refuses goes to neither list.
  const audio = gallery.items.filter((it) => isShown(it) && it.kind === 'AUDIO');
  const pictures = gallery.items.filter((it) => isShown(it) && it.kind !== 'AUDIO');
  // An empty kind becomes undefined, not an empty list, so that callers such as hasFiles can test
  // for presence alone. One shown document is enough to pass on the portfolio as it is.
  return {
    gallery: pictures.length ? { ...gallery, items: pictures } : undefined,
    portfolio: portfolio.items.some(isShown) ? portfolio : undefined,
    audio: audio.length ? { profileId, audio } : undefined,
  };
}
