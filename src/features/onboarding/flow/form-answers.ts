import type { Day } from '@core/time/day.api';
import { Country } from '@core/values/country';
import type { JoinDetails } from '@repositories/org-profile/org-profile.api';
import type { PrefilledProfile } from '@repositories/org-profile/org-profile.service';
import { keptDays } from '@repositories/organization/event-days';
import { KeywordTarget, type OnboardFormField, type ProfileConstraint } from '@repositories/organization/onboard-form';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import type { Answers } from './onboard-step';

/** The answers to the event's own forms. */
export type FormAnswers = Pick<
  Answers,
  'category' | 'isLocal' | 'keywords' | 'writein' | 'text' | 'topics' | 'regions' | 'visitDays' | 'remoteDays' | 'enroll'
>;

export type KeywordForm = Extract<OnboardFormField, { readonly target: KeywordTarget }>;

type Event = Pick<OrganizationModel, 'onboardForm' | 'occurs' | 'timezone'>;
type Profile = Pick<
  PrefilledProfile,
  | 'category'
  | 'isLocalWhenHybrid'
  | 'keywords'
  | 'seeking'
  | 'writein'
  | 'text'
  | 'topics'
  | 'visitDays'
  | 'remoteDays'
  | 'geo'
  | 'isFirstRun'
>;

/** Whether the user has not answered the event's questions yet. */
export function isNewIn({
  profile,
  constraint,
}: {
  readonly profile: Pick<Profile, 'isFirstRun'>;
  readonly constraint: ProfileConstraint;
}) {
  return profile.isFirstRun || !constraint.isExisting;
}

/** What is known at the start of the event's forms: the profile, and for newcomers the keywords that the organisers preselect. */
export function initialFormAnswers(event: Event, profile: Profile, constraint: ProfileConstraint): FormAnswers {
  const isNewcomer = isNewIn({ profile, constraint });
  const known = (form: KeywordForm) => {
    const offered = offeredKeywords(form);
    const own = targetsOf(form).flatMap((target) => profile[target]);
    const chosen = [...own.filter((it) => offered.includes(it)), ...(isNewcomer ? form.preselect : [])];
    return [...new Set(chosen)].slice(0, keywordLimits(form).max);
  };
  return {
    category: constraint.category ?? profile.category,
    isLocal: profile.isLocalWhenHybrid,
    keywords: Object.fromEntries(event.onboardForm.forms.filter(isKeywordForm).map((form) => [form.id, known(form)])),
    writein: Object.fromEntries(profile.writein),
    text: profile.text,
    topics: profile.topics,
    regions: profile.geo.regions,
    visitDays: keptDays(profile.visitDays, event),
    remoteDays: keptDays(profile.remoteDays, event),
    enroll: [],
  };
}

/**
 * What the join sends of `FormAnswers`, complete: answers to forms that the chosen category is not asked are left out, and what no
 * form asks stays as it is in the profile. `organization` must be the object that `initialFormAnswers` had, as forms have new ids
 * each time an event is read. The flow adds what every event asks.
 */
export function formDetails(answers: FormAnswers, event: Event, profile: Profile, constraint: ProfileConstraint): JoinDetails {
  const asked = event.onboardForm.forProfile(constraint, answers.category);
  const isAsked = (kind: OnboardFormField['kind']) => asked.some((form) => form.kind === kind);
  const keywordForms = asked.filter(isKeywordForm);
  const chosen = (target: 'keywords' | 'seeking') => {
    const forms = keywordForms.filter((form) => targetsOf(form).includes(target));
    const offered = new Set(forms.flatMap(offeredKeywords));
    return [...new Set([...profile[target].filter((it) => !offered.has(it)), ...forms.flatMap((form) => answers.keywords[form.id] ?? [])])];
  };
  const ownWords = keywordForms.flatMap(({ writein }) => (writein ? [[writein, answers.writein[writein] ?? ''] as const] : []));
  const days = (chosen: readonly Day[]) => keptDays(chosen, event).map((day) => day.toJson());
  return {
    category: answers.category || null,
    isLocal: isAsked('OnboardFormLocalOrRemote') ? answers.isLocal : profile.isLocalWhenHybrid,
    keywords: chosen('keywords'),
    seeking: chosen('seeking'),
    writein: Object.fromEntries([...new Map([...profile.writein, ...ownWords])].filter(([, text]) => text)),
    text: isAsked('OnboardFormText') ? answers.text : profile.text,
    topics: isAsked('OnboardFormTopics') ? answers.topics : profile.topics,
    visit: days(isAsked('OnboardFormVisitDays') ? answers.visitDays : profile.visitDays),
    remoteDays: days(isAsked('OnboardFormRemoteDays') ? answers.remoteDays : profile.remoteDays),
    geo: {
      regions: isAsked('OnboardFormGeoRegion') ? answers.regions : profile.geo.regions,
      country: profile.geo.country && Country.toJson(profile.geo.country),
    },
    enroll: isAsked('OnboardFormMeet') ? answers.enroll : [],
  };
}

/** How many of the `offeredKeywords` must and may be chosen, counting the user's own keyword. */
export function keywordLimits(form: KeywordForm): { readonly min: number; readonly max: number } {
  if (form.kind === 'OnboardFormSingleKeyword') return { min: 0, max: 1 };
  return { min: form.countMin, max: form.countMax || Infinity };
}

export function offeredKeywords(form: KeywordForm): readonly string[] {
  if (form.kind !== 'OnboardFormHierarchicalKeyword') return form.keywords;
  return [...new Set(form.sections.flatMap(({ title, keywords }) => (keywords.length ? keywords : [title])))];
}

export function isKeywordForm(form: OnboardFormField): form is KeywordForm {
  return 'target' in form;
}

/** Where the profile keeps the chosen keywords. */
function targetsOf({ target }: KeywordForm): readonly ('keywords' | 'seeking')[] {
  if (target === KeywordTarget.BOTH) return ['keywords', 'seeking'];
  return [target === KeywordTarget.SEEKING ? 'seeking' : 'keywords'];
}
