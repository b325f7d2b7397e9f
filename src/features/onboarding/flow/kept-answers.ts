/*
 * Converts a newcomer's answers to plain JSON and back, so that they can outlast one reading of
 * the event. keep() writes texts and days as JSON and turns the keywords from a record by form id
 * into lists by form position. takeUp() reverses this against the event as it is now, and filters
 * most choices by what is still on offer. The two must agree on the order of the forms, the only
 * link between a kept list and its form.
 */
import { TranslatedText, type TranslatedTextJson } from '@core/locale/translated-text.api';
import { Day, type DayJson } from '@core/time/day.api';
import { isKeywordForm, offeredKeywords } from './form-answers';
import type { Answers } from './onboard-step';
import type { Newcomer } from './steps';

type Event = NonNullable<Newcomer['event']>;

/**
 * What only the event asks, in JSON. The account has the rest already, and a picture can be chosen again. Keywords stand in the order of the
 * event's forms, which have new ids each time an event is read.
 */
export interface KeptAnswers extends Partial<
  Omit<Answers, 'name' | 'work' | 'workingDay' | 'photo' | 'bio' | 'keywords' | 'visitDays' | 'remoteDays'>
> {
  readonly bio?: TranslatedTextJson;
  readonly keywords?: readonly (readonly string[])[];
  readonly visitDays?: readonly DayJson[];
  readonly remoteDays?: readonly DayJson[];
}

/**
 * Answers that were not given stay undefined. Once keywords are given, each form gets a list, an
 * empty one if need be, so that positions match those of the forms.
 */
export function keep(given: Partial<Answers>, { organization }: Event): KeptAnswers {
  const { links, vendors, speakerId, category, isLocal, writein, text, topics, regions, enroll } = given;
  const { bio, keywords, visitDays, remoteDays } = given;
  return {
    links,
    vendors,
    speakerId,
    category,
    isLocal,
    writein,
    text,
    topics,
    regions,
    enroll,
    bio: bio?.toJson(),
    keywords: keywords && organization.onboardForm.forms.map(({ id }) => keywords[id] ?? []),
    visitDays: visitDays?.map((day) => day.toJson()),
    remoteDays: remoteDays?.map((day) => day.toJson()),
  };
}

/** Without what the event has ceased to ask or to offer meanwhile: it would refuse the user each time. */
export function takeUp(kept: KeptAnswers, { organization, constraint, employers = [], speakers = [] }: Event): Partial<Answers> {
  // What stays in rest is taken over unchecked. Days are only parsed here; formDetails passes them
  // through keptDays before they are sent.
  const { category, vendors, speakerId, topics, regions, enroll, bio, keywords, visitDays, remoteDays, ...rest } = kept;
  const { forms } = organization.onboardForm;
  // No category is passed, so this looks at the forms asked before one is chosen.
  const asksCategory = organization.onboardForm.forProfile(constraint).some(({ kind }) => kind === 'OnboardFormCategory');
  const companies = employers.map(({ orgVendorId }) => orgVendorId.vendorId);
  const meetings = forms.flatMap((form) => (form.kind === 'OnboardFormMeet' ? [...form.meet, ...form.meetPhone] : []));
  const still = (chosen: readonly string[], offered: readonly string[]) => chosen.filter((it) => offered.includes(it));
  // Matches by position, then files under the new id. If the second form offers 'tram' and 'bus',
  // a kept [[], ['tram', 'ship']] gives it ['tram'].
  const words = forms.map((form, i) => [form.id, still(keywords?.[i] ?? [], isKeywordForm(form) ? offeredKeywords(form) : [])] as const);
  // Spreading undefined or false adds nothing, so an answer that was not kept, or fails its
  // condition, has no key here.
  return {
    ...rest,
    ...(category && asksCategory && { category }),
    ...(vendors && companies.length > 0 && { vendors: still(vendors, companies) }),
    ...(speakers.some(({ orgProfileId }) => orgProfileId.profileId === speakerId) && { speakerId }),
    ...(topics && { topics: still(topics, organization.topics) }),
    ...(regions && { regions: still(regions, [...organization.geoLabels.keys()]) }),
    ...(enroll && { enroll: still(enroll, meetings) }),
    ...(bio && { bio: TranslatedText.fromJson(bio) }),
    ...(keywords && { keywords: Object.fromEntries(words) }),
    ...(visitDays && { visitDays: visitDays.map((it) => Day.fromJson(it)) }),
    ...(remoteDays && { remoteDays: remoteDays.map((it) => Day.fromJson(it)) }),
  };
}
