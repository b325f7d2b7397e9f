/*
 * Checks that the tag of a new entry keeps its place as an object key.
 */
import { TranslatedText } from '@core/locale/translated-text.api';
import { labelsOf, newTag } from './label-entry';

it('keeps a new entry after the others', () => {
  // Seven digits come first here: without its letter the tag would be 1020304, and would move
  // ahead of “camp”.
  vi.spyOn(crypto, 'randomUUID').mockReturnValue('10203040-1020-4020-8020-102030405060');
  const entries = ['camp', newTag()].map((tag) => ({ tag, label: TranslatedText.makeEmpty(), isOn: false }));
  expect(Object.keys(labelsOf(entries))).toEqual(entries.map(({ tag }) => tag));
});
