import { TranslatedText } from '@core/locale/translated-text.api';
import { buttonJson, identified, newButton, type QuickFilter, withButton } from './quick-filters';

const button = (text: string, ...tags: string[]) => ({
  ...newButton('expo'),
  labelSource: TranslatedText.fromJson({ EN_US: text }),
  tags,
});
const [talks, workshops] = identified([button('Talks', 'talk'), button('Workshops', 'workshop')]) as [QuickFilter, QuickFilter];

it.each([
  ['is edited while others change the order', [workshops, talks]],
  ['comes back if others have deleted it', [workshops]],
])('a quick filter %s', (_, stored) => {
  const buttons = withButton(stored, talks, { label: { EN_US: 'Lectures' } }).map(buttonJson);
  expect(buttons).toEqual([buttonJson(workshops), { label: { EN_US: 'Lectures' }, tags: ['talk'], row: 0 }]);
});
