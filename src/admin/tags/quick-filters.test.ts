/*
 * Checks how an edit or a deletion finds its button in a list that has changed since: a new
 * position does no harm, whereas new content or absence gives undefined.
 */
import { TranslatedText } from '@core/locale/translated-text.api';
import { buttonJson, identified, newButton, type QuickFilter, withButton, withoutButton } from './quick-filters';

const button = (text: string, ...tags: string[]) => ({
  ...newButton('expo'),
  labelSource: TranslatedText.fromJson({ EN_US: text }),
  tags,
});
/**
 * The ids come from identified, as in the component, since the functions under test find a button
 * by its id.
 */
const [talks, workshops] = identified([button('Talks', 'talk'), button('Workshops', 'workshop')]) as [QuickFilter, QuickFilter];

it('a quick filter is edited or deleted while others change the order', () => {
  const stored = [workshops, talks];
  const buttons = withButton(stored, talks, { label: { EN_US: 'Lectures' } })?.map(buttonJson);
  // The new label lands at the second place, where the button has moved to, and the tags that were
  // not edited stay.
  expect(buttons).toEqual([buttonJson(workshops), { label: { EN_US: 'Lectures' }, tags: ['talk'], row: 0 }]);
  expect(withoutButton(stored, talks)).toEqual([workshops]);
});

it.each([
  ['changed', identified([button('Talks', 'talk', 'panel'), workshops])],
  ['deleted', [workshops]],
])('a quick filter that others have %s is neither added again nor taken for deleted', (_, stored) => {
  expect([withButton(stored, talks, { label: { EN_US: 'Lectures' } }), withoutButton(stored, talks)]).toEqual([undefined, undefined]);
});
