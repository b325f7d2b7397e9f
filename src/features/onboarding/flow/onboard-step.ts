import type { Day } from '@core/time/day.api';
import type { TranslatedText } from '@core/locale/translated-text.api';
import type { SocialNetwork } from '@core/links/social-link';
import type { Country } from '@core/values/country';
import type { AccountModel } from '@repositories/account/account-model';
import type { OrgProfileProjection, PrefilledProfile } from '@repositories/org-profile/org-profile.service';
import type { TermsAndConditionsViewModel } from '@repositories/org-text/terms-and-conditions.view-model';
import type { OnboardFormField } from '@repositories/organization/onboard-form';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import type { VendorProjection } from '@repositories/vendor/vendor.service';

type FormStep = {
  readonly [K in OnboardFormField['kind']]: { readonly kind: K; readonly form: Extract<OnboardFormField, { readonly kind: K }> };
}[OnboardFormField['kind']];

export type Employer = Pick<VendorProjection, 'orgVendorId' | 'name' | 'photo'>;
export type Speaker = Pick<OrgProfileProjection, 'orgProfileId' | 'fullName' | 'secondLine' | 'photo'>;

/**
 * One page of the questions. The forms of the event are asked as their own kind. A new kind has its place in `stepsFor`, a title in `titleOf`, a
 * component in `steps/`, and a case in the page's template. What it asks is a part of `Answers`.
 */
export type OnboardStep = { readonly stepId: string } & (
  | { readonly kind: 'OTHER_EDITION' | 'NAME' | 'WORK' | 'BIO' | 'PHOTO' | 'CALENDARS' | 'PHONE_APP' | 'JOINING' }
  /** The exhibitors that the user may say to work for, the likely ones first. */
  | { readonly kind: 'VENDOR_STAFF'; readonly vendors: readonly Employer[] }
  /** The speakers that the user may be, whom the organisers have entered. */
  | { readonly kind: 'SPEAKER'; readonly speakers: readonly Speaker[] }
  | { readonly kind: 'VIDEO'; readonly introVideoUrl: string }
  | FormStep
);
export type StepOf<K extends OnboardStep['kind']> = Extract<OnboardStep, { readonly kind: K }>;

export type Links = { readonly [N in Exclude<SocialNetwork, 'youtube'>]: string };

/** Everything that the steps ask for. At the start, what is known already. */
export interface Answers {
  readonly name: { readonly firstName: string; readonly lastName: string };
  /** The website is one of the links. */
  readonly work: {
    readonly jobTitle: string;
    readonly companyName: string;
    readonly location: string;
    readonly country: ReturnType<typeof Country.toJson> | null;
  };
  readonly bio: TranslatedText;
  readonly links: Links;
  /** A picture that was uploaded in this flow: for the account, or for this event only. */
  readonly photo?: {
    readonly tempFileId: string;
    readonly isForAccount: boolean;
    /** Shows the picture when the user comes back to its step. */
    readonly url: string;
  };
  /** The ids of the exhibitors that the user works for. */
  readonly vendors: readonly string[];
  /** The speaker that the user is. */
  readonly speakerId?: string;
  readonly category?: string;
  readonly isLocal?: boolean;
  /** The keywords that are chosen in each keyword form, by the form's id. */
  readonly keywords: Readonly<Record<string, readonly string[]>>;
  /** Keywords of the user's own, by the key that the form gives them. */
  readonly writein: Readonly<Record<string, string>>;
  readonly text: string;
  readonly topics: readonly string[];
  readonly regions: readonly string[];
  readonly visitDays: readonly Day[];
  readonly remoteDays: readonly Day[];
  /** The ids of the meeting sessions that the user joins with the event. */
  readonly enroll: readonly string[];
  /** When the user can be reached. It belongs to the account. */
  readonly workingDay: AccountModel['workingDay'];
}

/** What a step shows. The event and the profile in it are missing for users who join no event. */
export interface StepView<K extends OnboardStep['kind'] = OnboardStep['kind']> {
  readonly step: StepOf<K>;
  /** The first step is number 1. */
  readonly progress: { readonly count: number; readonly total: number };
  /** Why the join was refused, in words. The frame shows it. */
  readonly error?: string;
  /** The user changes a profile that is complete: each step is saved by itself, and may be the last one. */
  readonly isEditing?: boolean;
  readonly isSaving?: boolean;
  /** The answer to the question before has just been saved. */
  readonly isSaved?: boolean;
  /** All questions of such a profile, to go straight to one of them. */
  readonly questions?: readonly { readonly stepId: string; readonly title: string }[];
  /** For somebody who joins the event with this step. */
  readonly terms?: TermsAndConditionsViewModel;
  readonly answers: Answers;
  readonly organization?: OrganizationModel;
  readonly profile?: PrefilledProfile;
}

export type StepEvent =
  | { readonly type: 'SKIP' | 'BACK' | 'CLOSE' }
  | { readonly type: 'GO_TO'; readonly stepId: string }
  | { readonly type: 'SUBMIT'; readonly answers: Partial<Answers> };
