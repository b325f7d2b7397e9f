import { TranslatedText } from '@core/locale/translated-text.api';
import type { AccountModel } from '@repositories/account/account-model';
import type { AccountChanges } from '@repositories/account/account.api';
import type { JoinDetails } from '@repositories/org-profile/org-profile.api';
import type { PrefilledProfile } from '@repositories/org-profile/org-profile.service';
import type { ProfileConstraint } from '@repositories/organization/onboard-form';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import { type FormAnswers, formDetails, initialFormAnswers } from './form-answers';
import type { Answers, OnboardStep } from './onboard-step';

/** What is known before the first question. */
export interface Newcomer {
  readonly account: AccountModel;
  /** Has answered everything, and only reads of the phone app. */
  readonly isKnown?: boolean;
  readonly isPhoneAppOffered?: boolean;
  /** Missing for users who join no event. */
  readonly event?: {
    readonly organization: OrganizationModel;
    readonly profile: PrefilledProfile;
    readonly constraint: ProfileConstraint;
    readonly vendors?: { readonly isSelfSelect: boolean; readonly suggestions: readonly string[]; readonly current: readonly string[] };
    readonly introVideoUrl?: string;
  };
}

/** The questions in their order. The category decides which forms of the event are asked. */
export function stepsFor(newcomer: Newcomer, category?: string): readonly OnboardStep[] {
  const { organization, profile, constraint, vendors, introVideoUrl }: Partial<NonNullable<Newcomer['event']>> = newcomer.event ?? {};
  const asksAccount = !newcomer.isKnown && mayEditAccount(newcomer);
  const vendorIds = vendors?.isSelfSelect ? [...new Set([...vendors.suggestions, ...vendors.current])] : [];
  const forms = organization?.onboardForm.forProfile(constraint ?? {}, category) ?? [];
  const steps: readonly (OnboardStep | false | undefined)[] = [
    asksAccount && { kind: 'NAME', stepId: 'NAME' },
    profile?.isSpeaker && { kind: 'BIO', stepId: 'BIO' },
    vendorIds.length > 0 && { kind: 'VENDOR_STAFF', stepId: 'VENDOR_STAFF', vendorIds },
    asksAccount && { kind: 'WORK', stepId: 'WORK' },
    // Nothing asks for the regions: the join keeps those of the profile.
    ...forms.map((form) => form.kind !== 'OnboardFormGeoRegion' && ({ kind: form.kind, stepId: form.id, form } as OnboardStep)),
    asksAccount && !profile?.isPhotoLocked && { kind: 'PHOTO', stepId: 'PHOTO' },
    organization?.menuConfig.connectCalendar && { kind: 'CALENDARS', stepId: 'CALENDARS' },
    !!introVideoUrl && { kind: 'VIDEO', stepId: 'VIDEO', introVideoUrl },
    newcomer.isPhoneAppOffered && { kind: 'PHONE_APP', stepId: 'PHONE_APP' },
  ];
  return steps.filter((step) => !!step);
}

/** What the account and the profile say already. */
export function knownAnswers({ account, event }: Newcomer): Answers {
  const profile: Partial<PrefilledProfile> = event?.profile ?? {};
  const known = (field: 'firstName' | 'lastName' | 'jobTitle' | 'companyName' | 'location') => account[field] || profile[field] || '';
  const { website = '', facebook = '', linkedin = '', twitter = '', xing = '', instagram = '' } = profile;
  return {
    name: { firstName: known('firstName'), lastName: known('lastName') },
    work: { jobTitle: known('jobTitle'), companyName: known('companyName'), location: known('location') },
    bio: profile.bioSource ?? TranslatedText.makeEmpty(),
    links: { website, facebook, linkedin, twitter, xing, instagram },
    vendors: event?.vendors?.current ?? [],
    workingDay: account.workingDay,
    ...(event ? initialFormAnswers(event.organization, event.profile, event.constraint) : noFormAnswers),
  };
}

const noFormAnswers: FormAnswers = { keywords: {}, writein: {}, text: '', topics: [], visitDays: [], remoteDays: [], enroll: [] };

/** What the join sends. */
export function joinDetails(answers: Answers, event: NonNullable<Newcomer['event']>): JoinDetails {
  const { bio, links, vendors, photo } = answers;
  return {
    ...formDetails(answers, event.organization, event.profile, event.constraint),
    ...links,
    bio: bio.toJson(),
    vendors,
    ...(photo && !photo.isForAccount && { photo: photo.tempFileId }),
  };
}

/** The answers that belong to the account, without those that it has already. */
export function accountChanges({ name, work, photo, workingDay }: Answers, newcomer: Newcomer, saved: AccountChanges): AccountChanges {
  const own: AccountChanges = {
    ...(mayEditAccount(newcomer) && { ...name, ...work }),
    ...(photo && (photo.isForAccount || !newcomer.event) && { photo: photo.tempFileId }),
    workingDay,
  };
  return Object.fromEntries(Object.entries(own).filter(([key, value]) => value !== saved[key as keyof AccountChanges]));
}

function mayEditAccount({ event }: Newcomer): boolean {
  return !event || event.organization.menuConfig.editAccount;
}
