/*
 * Checks both ends of the form answers: what initialFormAnswers fills in from a profile, and what
 * formDetails sends on joining. Each test builds its event, profile and first answers with
 * start(), then either looks at the chosen keywords or calls join() with some changes. Both go
 * through the same organization object, because keywords are stored under form ids that are made
 * when the forms are read.
 */
import { Day } from '@core/time/day.api';
import { PeriodCollection } from '@core/time/period.api';
import { profileProjection, readProfile } from '@repositories/org-profile/org-profile-model';
import type { OrgProfileJson } from '@repositories/org-profile/org-profile.api';
import { onboardForm, type OnboardFormJson, type ProfileConstraint } from '@repositories/organization/onboard-form';
import { Course } from '@repositories/organization/course';
import { formDetails, initialFormAnswers } from './form-answers';

/**
 * One keyword is preselected and two may be chosen, so that the suggestion and the limit can both
 * be seen at work.
 */
const offers: OnboardFormJson = {
  kind: 'OnboardFormMultiKeyword',
  keywords: ['tram', 'bus', 'ship'],
  preselect: ['bus'],
  writein: 'other',
  countMax: 2,
};
const seeks: OnboardFormJson = { kind: 'OnboardFormCheckbox', keywords: ['tram', 'crew'], target: 'SEEKING' };
/**
 * 'cooking' has no keywords of its own, so its title is the keyword on offer. With BOTH, choices
 * count for keywords and for seeking.
 */
const hobbies: OnboardFormJson = {
  kind: 'OnboardFormHierarchicalKeyword',
  sections: [{ title: 'sport', keywords: ['rowing'] }, { title: 'cooking' }],
  target: 'BOTH',
};

/**
 * The event lasts from 10 to 11 March 2026, which decides what days survive. An empty constraint
 * makes the user a newcomer, as isExisting is not set.
 */
function start(forms: readonly OnboardFormJson[], json: Partial<OrgProfileJson> = {}, constraint: ProfileConstraint = {}) {
  const occurs = PeriodCollection.fromJson([{ startDay: [2026, 'MAR', 10], endDay: [2026, 'MAR', 11] }]);
  const organization = { onboardForm: onboardForm(forms, 'expo'), occurs, timezone: 'Europe/Berlin' };
  const profile = { ...profileProjection(json, 'expo'), ...readProfile(json, 'expo') };
  const answers = initialFormAnswers(organization, profile, constraint);
  return {
    answers,
    /** The chosen keywords by the position of their forms. */
    keywords: organization.onboardForm.forms.map(({ id }) => answers.keywords[id]),
    // Lays changes over the first answers. The lists in chosen go by the position of the form; a
    // form without a list keeps the keywords it started with.
    join: (changes: Partial<typeof answers> = {}, chosen: readonly (readonly string[])[] = []) => {
      const keywords = Object.fromEntries(chosen.map((it, index) => [organization.onboardForm.forms[index]?.id, it]));
      return formDetails({ ...answers, ...changes, keywords: { ...answers.keywords, ...keywords } }, organization, profile, constraint);
    },
  };
}

describe("the answers to an event's forms", () => {
  it('start with the keywords of the profile, and for newcomers with those that the organisers suggest', () => {
    const own = { keywords: ['ship', 'rowing', 'chess'], seeking: ['crew', 'cooking'] };
    const forms = [offers, seeks, hobbies];
    // 'chess' is offered by no form and so appears nowhere. The last form takes 'rowing' from
    // keywords and 'cooking' from seeking.
    expect(start(forms, own, { isExisting: true }).keywords).toEqual([['ship'], ['crew'], ['rowing', 'cooking']]);
    // A first run counts as new even with isExisting, so the preselected 'bus' follows the user's
    // own 'ship'.
    expect(start(forms, { ...own, isFirstRun: true }, { isExisting: true }).keywords[0]).toEqual(['ship', 'bus']);
    // Own keywords come before suggestions: 'ship', 'tram' and 'bus' are cut to two, and 'bus'
    // falls away.
    expect(start(forms, { keywords: ['ship', 'tram'] }).keywords[0]).toEqual(['ship', 'tram']);
  });

  it('are sent whole, with what was not asked as it is in the profile, but no days if the event has lost one of them', () => {
    const { join } = start([offers, seeks, hobbies, { kind: 'OnboardFormText' }], {
      keywords: ['ship', 'chess'],
      writein: { other: 'Kites', language: 'Danish' },
      topics: ['night'],
      text: 'Hello',
      visitDays: [
        [2026, 'MAR', 3],
        [2026, 'MAR', 10],
      ],
      isLocalWhenHybrid: true,
      geo: { regions: ['alps'], country: 'AT' },
    });
    // 'ship' goes, since a form offers it and it was not chosen, while 'chess' stays because no
    // form could have removed it. No form asks for visit days, so those of the profile count; 3
    // March is outside the event, and 10 March is dropped along with it.
    expect(join({ text: '', writein: { other: '' }, visitDays: [] }, [['tram'], ['crew'], ['rowing']])).toEqual({
      category: null,
      isLocal: true,
      keywords: ['chess', 'tram', 'rowing'],
      seeking: ['crew', 'rowing'],
      writein: { language: 'Danish' },
      text: '',
      topics: ['night'],
      visit: [],
      remoteDays: [],
      geo: { regions: ['alps'], country: 'AT' },
      enroll: [],
    });
  });

  it('count only if the chosen category is asked for them', () => {
    const when = ['press'];
    const { join } = start([
      { kind: 'OnboardFormCategory' },
      { ...offers, when },
      { kind: 'OnboardFormRemoteDays', when },
      { kind: 'OnboardFormMeet', when },
    ]);
    // Months count from 0 in this constructor: 2 is the 'MAR' of the JSON.
    const answers = { remoteDays: [new Day(2026, 2, 10)], enroll: ['lunch'], writein: { other: 'Kites' } };
    // The empty first list belongs to the category form, which takes no keywords, and puts 'tram'
    // at the position of the second.
    expect(join({ ...answers, category: 'press' }, [[], ['tram']])).toMatchObject({
      category: 'press',
      keywords: ['tram'],
      writein: { other: 'Kites' },
      remoteDays: [[2026, 'MAR', 10]],
      enroll: ['lunch'],
    });
    // The same answers are given, but the forms that need 'press' are no longer asked, so the
    // empty profile decides.
    expect(join({ ...answers, category: 'guest' }, [[], ['tram']])).toMatchObject({
      category: 'guest',
      keywords: [],
      writein: {},
      remoteDays: [],
      enroll: [],
    });
  });

  it('say how people take part only in events where they can choose', () => {
    // The answer is true both times. Online the form is not asked, and the value of the empty
    // profile is sent instead.
    const isLocal = (course: Course) => start([{ kind: 'OnboardFormLocalOrRemote' }], {}, { course }).join({ isLocal: true }).isLocal;
    expect([isLocal(Course.HYBRID), isLocal(Course.ONLINE)]).toEqual([true, false]);
  });
});
