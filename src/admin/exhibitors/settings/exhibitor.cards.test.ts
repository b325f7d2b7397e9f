/*
 * Checks for both kinds of category that reading an event and sending a reordered list fit
 * together, with order, public tags and labels all sent at once.
 */
import { isSame } from '@core/forms/merge';
import { TranslatedText } from '@core/locale/translated-text.api';
import { exhibitorCategoriesCard, sponsorCategoriesCard } from './exhibitor.cards';

/**
 * Silver has one language alone and must be sent back that way, with no translation added.
 */
const labels = { gold: { EN_US: 'Gold', DE_DE: 'Gold' }, silver: { EN_US: 'Silver' } };

it.each([
  ['sponsor', sponsorCategoriesCard],
  ['vendor', exhibitorCategoriesCard],
])('sends the whole list of %s categories in its new order', (kind, { fields }) => {
  const { read, send } = fields['categories']!;
  const event = {
    [`${kind}Order`]: ['gold', 'silver'],
    [`${kind}Public`]: ['gold'],
    [`${kind}LabelsSource`]: new Map(Object.entries(labels).map(([tag, label]) => [tag, TranslatedText.fromJson(label)])),
  } as never;
  const [gold, silver] = read(event);
  // Two separate reads count as equal, but a changed order counts as a change.
  expect(isSame([gold, silver], read(event))).toBe(true);
  expect(isSame([silver, gold], read(event))).toBe(false);
  expect(send([silver, gold], {}, [gold, silver], event)).toEqual({
    [`${kind}Order`]: ['silver', 'gold'],
    [`${kind}Public`]: ['gold'],
    [`${kind}LabelsSource`]: labels,
  });
});
