/*
 * Checks which forms an event asks of a participant, and what reading adds to them. Forms go in as
 * JSON and come out as a collection; `forProfile` then filters them by course, by what was chosen
 * before and by category. The remaining cases cover the lookup of keyword sections, ids and an
 * empty collection.
 */
import { Course } from './course';
import { onboardForm, OnboardFormCollection, type OnboardFormJson, type ProfileConstraint } from './onboard-form';

const read = (...json: OnboardFormJson[]) => onboardForm(json, 'expo');

describe('onboarding forms', () => {
  // The flag matters for the first two forms only; the fourth depends on the category.
  const forms = (allowChange: boolean) =>
    read(
      { kind: 'OnboardFormCategory', title: 'category', allowChange },
      { kind: 'OnboardFormLocalOrRemote', title: 'place', allowChange },
      { kind: 'OnboardFormText', title: 'text' },
      { kind: 'OnboardFormTopics', title: 'for press', when: ['press'] },
    );
  const { HYBRID, ONLINE } = Course;

  // The columns are the name, `allowChange`, what is known of the participant, a category chosen
  // just now and the titles expected.
  it.each<[string, boolean, ProfileConstraint, string | undefined, string[]]>([
    ['a newcomer', false, { course: HYBRID }, undefined, ['category', 'place', 'text']],
    ['a newcomer to an online event', true, { course: ONLINE }, undefined, ['category', 'text']],
    ['a returning guest', false, { course: HYBRID, isExisting: true, category: 'press' }, undefined, ['text', 'for press']],
    [
      'one who may change',
      true,
      { course: HYBRID, isExisting: true, category: 'press' },
      undefined,
      ['category', 'place', 'text', 'for press'],
    ],
    ['one who has just changed to press', true, { course: ONLINE, category: 'guest' }, 'press', ['category', 'text', 'for press']],
    ['one who has just left press', true, { course: ONLINE, category: 'press' }, 'guest', ['category', 'text']],
  ])('ask %s', (_, allowChange, constraint, category, titles) => {
    // An undefined category makes the default parameter take the one in the constraint, so the
    // returning guest still gets the form for press. A new category replaces the old one for
    // `when`, but the old one still counts as an earlier choice.
    const asked = forms(allowChange).forProfile(constraint, category);
    expect(asked.map((form) => form.title)).toEqual(titles);
  });

  it('know the section of a keyword', () => {
    const [form] = read({
      kind: 'OnboardFormHierarchicalKeyword',
      sections: [
        { title: 'rail', keywords: ['tram', 'light'] },
        { title: 'road', keywords: ['bus', 'light'] },
      ],
    }).forms;
    // Narrows the union to the one kind that has `firstLevel`.
    if (form?.kind !== 'OnboardFormHierarchicalKeyword') throw new Error('wrong kind');
    // A title leads to itself. As `light` is in both sections, the later entry in the map wins,
    // hence `road`.
    expect(['rail', 'tram', 'light', 'ship'].map(form.firstLevel)).toEqual(['rail', 'rail', 'road', undefined]);
  });

  it('have ids of their own each time they are read', () => {
    const ids = [...forms(true).forms, ...forms(true).forms].map((form) => form.id);
    // Two readings of four forms give eight ids, because the counter runs on between readings.
    expect(new Set(ids).size).toBe(8);
  });

  it('may be none', () => {
    const none = new OnboardFormCollection([]);
    expect([none.localOrRemote, none.forProfile({}), forms(true).localOrRemote]).toEqual([false, [], true]);
  });
});
