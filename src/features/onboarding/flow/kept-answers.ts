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

/** Without what the event has ceased to ask meanwhile. */
export function takeUp(kept: KeptAnswers, { organization, constraint }: Event): Partial<Answers> {
  const { category, bio, keywords, visitDays, remoteDays, ...rest } = kept;
  const { forms } = organization.onboardForm;
  const asksCategory = organization.onboardForm.forProfile(constraint).some(({ kind }) => kind === 'OnboardFormCategory');
  const chosen = forms.map((form, i) => {
    const offered = isKeywordForm(form) ? offeredKeywords(form) : [];
    return [form.id, (keywords?.[i] ?? []).filter((it) => offered.includes(it))] as const;
  });
  return {
    ...rest,
    ...(category && asksCategory && { category }),
    ...(bio && { bio: TranslatedText.fromJson(bio) }),
    ...(keywords && { keywords: Object.fromEntries(chosen) }),
    ...(visitDays && { visitDays: visitDays.map((it) => Day.fromJson(it)) }),
    ...(remoteDays && { remoteDays: remoteDays.map((it) => Day.fromJson(it)) }),
  };
}
