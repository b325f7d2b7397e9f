/*
 * Decides which questions a user is asked, and translates between stored data and answers.
 * stepsFor turns what is known into an ordered list, and knownAnswers fills the answers in
 * beforehand. On the way out, joinDetails takes what belongs to the event and accountChanges what
 * belongs to the account. The same check of the event's settings governs asking for account data
 * and sending it, so the two cannot drift apart. No state is held here: callers pass in the
 * newcomer and the answers each time.
 */
import { Country } from '@core/values/country';
import { TranslatedText } from '@core/locale/translated-text.api';
import type { AccountModel } from '@repositories/account/account-model';
import type { AccountChanges } from '@repositories/account/account.api';
import type { JoinDetails } from '@repositories/org-profile/org-profile.api';
import type { PrefilledProfile } from '@repositories/org-profile/org-profile.service';
import type { OnboardFormField, ProfileConstraint } from '@repositories/organization/onboard-form';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import { type FormAnswers, formDetails, initialFormAnswers, isNewIn } from './form-answers';
import type { Answers, Employer, OnboardStep, Speaker } from './onboard-step';

/** What is known before the first question. */
export interface Newcomer {
  readonly account: AccountModel;
  /** Has answered everything, and is asked nothing. */
  readonly isKnown?: boolean;
  readonly isPhoneAppOffered?: boolean;
  /** Changes what has been answered before. */
  readonly isEditing?: boolean;
  /** Uses another edition of the app than the account is for. */
  readonly isInOtherEdition?: boolean;
  /** Missing for users who join no event. */
  readonly event?: {
    readonly organization: OrganizationModel;
    readonly profile: PrefilledProfile;
    readonly constraint: ProfileConstraint;
    /**
     * Ids of exhibitors: suggestions affect the order in which employers are offered, current is
     * the answer filled in beforehand.
     */
    readonly vendors?: { readonly suggestions: readonly string[]; readonly current: readonly string[] };
    /** The exhibitors whose staff people may join by themselves. */
    readonly employers?: readonly Employer[];
    /** Those that the user may be. */
    readonly speakers?: readonly Speaker[];
    readonly introVideoUrl?: string;
  };
}

/** The questions in their order. The category decides which forms of the event are asked. */
export function stepsFor(newcomer: Newcomer, category?: string): readonly OnboardStep[] {
  const { account, isEditing } = newcomer;
  // Dropping the event empties all that is derived from it below: forms, exhibitors, speakers,
  // calendars and video. For a known user, OTHER_EDITION and PHONE_APP are the steps that can
  // remain.
  const event = newcomer.isKnown ? undefined : newcomer.event;
  const { organization, profile, constraint, speakers = [], introVideoUrl }: Partial<NonNullable<Newcomer['event']>> = event ?? {};
  // Whoever has joined Mivora or another event before has said this there.
  const isTold = !!event && !isEditing && account.isFirstRunComplete && isNewIn(event);
  // One known value is enough to skip a question: with a company but no job title, WORK is not
  // asked on joining another event. Without an event isTold is false, so the question comes even
  // if its answer is known.
  const asks = (...known: readonly (string | undefined)[]) =>
    !newcomer.isKnown && mayEditAccount(newcomer) && !(isTold && known.some(Boolean));
  const vendors = employersOf(event);
  // Empty without an organization, which is why the assertion `organization!` below holds.
  const forms = organization?.onboardForm.forProfile(constraint ?? {}, category) ?? [];
  // The order here is the order on the screen. A condition that fails leaves a falsy entry, which
  // the filter at the end removes.
  const steps: readonly (OnboardStep | false | undefined)[] = [
    newcomer.isInOtherEdition && { kind: 'OTHER_EDITION', stepId: 'OTHER_EDITION' },
    asks(account.firstName) && { kind: 'NAME', stepId: 'NAME' },
    profile?.isSpeaker && { kind: 'BIO', stepId: 'BIO' },
    vendors.length > 0 && { kind: 'VENDOR_STAFF', stepId: 'VENDOR_STAFF', vendors },
    asks(account.jobTitle, account.companyName) && { kind: 'WORK', stepId: 'WORK' },
    speakers.length > 0 && !profile?.isSpeaker && { kind: 'SPEAKER', stepId: 'SPEAKER', speakers },
    ...forms.map((form) => !hasNoChoices(form, organization!) && ({ kind: form.kind, stepId: form.id, form } as OnboardStep)),
    asks(account.photo) && !profile?.isPhotoLocked && { kind: 'PHOTO', stepId: 'PHOTO' },
    !isEditing && organization?.menuConfig.connectCalendar && { kind: 'CALENDARS', stepId: 'CALENDARS' },
    !isEditing && !!introVideoUrl && { kind: 'VIDEO', stepId: 'VIDEO', introVideoUrl },
    newcomer.isPhoneAppOffered && { kind: 'PHONE_APP', stepId: 'PHONE_APP' },
  ];
  return steps.filter((step) => !!step);
}

/** The event has nothing that the form could offer. */
function hasNoChoices({ kind }: OnboardFormField, { geoLabels, occurs, topics }: OrganizationModel): boolean {
  switch (kind) {
    case 'OnboardFormGeoRegion':
      return !geoLabels.size;
    case 'OnboardFormTopics':
      return !topics.length;
    case 'OnboardFormVisitDays':
    case 'OnboardFormRemoteDays':
      return occurs.isEmpty();
    default:
      return false;
  }
}

/** By name, after those that the backend suggests. */
function employersOf({ employers = [], vendors }: Partial<NonNullable<Newcomer['event']>> = {}): readonly Employer[] {
  const likely = vendors?.suggestions ?? [];
  // indexOf gives -1 for an exhibitor that is not suggested; plus 1 that is 0, which || turns into
  // Infinity. With the suggestions ['quay'], Quay ranks 1 and all others Infinity.
  const rankOf = ({ orgVendorId }: Employer) => likely.indexOf(orgVendorId.vendorId) + 1 || Infinity;
  // Equal ranks are compared by name first, because Infinity - Infinity is NaN and no order. The
  // copy keeps sort from changing the caller's list.
  return [...employers].sort((a, b) => (rankOf(a) === rankOf(b) ? a.name.localeCompare(b.name) : rankOf(a) - rankOf(b)));
}

/** What the account and the profile say already. */
export function knownAnswers({ account, event }: Newcomer): Answers {
  const profile: Partial<PrefilledProfile> = event?.profile ?? {};
  // The account wins over the profile, and || passes over empty strings too. The website below
  // goes the other way: there, the profile comes first.
  const known = (field: 'firstName' | 'lastName' | 'jobTitle' | 'companyName' | 'location') => account[field] || profile[field] || '';
  const { facebook = '', linkedin = '', twitter = '', xing = '', instagram = '' } = profile;
  return {
    name: { firstName: known('firstName'), lastName: known('lastName') },
    work: {
      jobTitle: known('jobTitle'),
      companyName: known('companyName'),
      location: known('location'),
      country: countryCode(account.country ?? profile.country),
    },
    bio: profile.bioSource ?? TranslatedText.makeEmpty(),
    links: { website: profile.website || account.website, facebook, linkedin, twitter, xing, instagram },
    vendors: event?.vendors?.current ?? [],
    workingDay: account.workingDay,
    ...(event ? initialFormAnswers(event.organization, event.profile, event.constraint) : noFormAnswers),
  };
}

const noFormAnswers: FormAnswers = {
  keywords: {},
  writein: {},
  text: '',
  topics: [],
  regions: [],
  visitDays: [],
  remoteDays: [],
  enroll: [],
};

/** What the join sends. */
export function joinDetails(answers: Answers, event: NonNullable<Newcomer['event']>): JoinDetails {
  const { bio, links, vendors, photo, speakerId } = answers;
  // EditProfileViewModel compares two of these results as JSON text, so the keys have to come in
  // the same order each time.
  return {
    ...formDetails(answers, event.organization, event.profile, event.constraint),
    ...links,
    bio: bio.toJson(),
    vendors,
    requestSpeakerId: speakerId ?? null,
    ...(photo && !photo.isForAccount && { photo: photo.tempFileId }),
  };
}

/** The answers that belong to the account, without those that it has already. */
export function accountChanges(
  { name, work, links, photo, workingDay }: Answers,
  newcomer: Newcomer,
  saved: AccountChanges,
): AccountChanges {
  // With an event, a photo goes either here or into joinDetails, depending on isForAccount.
  // Without one, the account is its only place.
  const own: AccountChanges = {
    ...(mayEditAccount(newcomer) && { ...name, ...work, website: links.website }),
    ...(photo && (photo.isForAccount || !newcomer.event) && { photo: photo.tempFileId }),
    workingDay,
  };
  // With Nina saved as first name and a new job title, the job title is sent and the name is not.
  // A cleared field differs from its saved value as well, so the empty string is sent.
  return Object.fromEntries(Object.entries(own).filter(([key, value]) => value !== saved[key as keyof AccountChanges]));
}

export function countryCode(country?: Country): Answers['work']['country'] {
  return country ? Country.toJson(country) : null;
}

function mayEditAccount({ event }: Newcomer): boolean {
  return !event || event.organization.menuConfig.editAccount;
}
