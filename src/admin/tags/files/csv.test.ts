/*
 * Pins the exact text that csv writes and the rows that tagLines builds, and sends the written
 * text through withTexts to see that the apostrophes put before formulas are gone again.
 */
import { withTexts } from '@core/files/sheet-text';
import { Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import { csv, tagLines } from './csv';

it('quotes only the cells that need it, and ends without a line feed', () => {
  const rows = [
    ['plain words', 'one, two', 'a\tb'],
    ['a "word"', 'two\nlines', ''],
  ];
  expect(csv(rows)).toBe('plain words,"one, two","a\tb"\n"a ""word""","two\nlines",');
});

it('writes no formulas, and takes back each text as it was', () => {
  // An apostrophe is put before the texts with = and + at the beginning, while -5 and 'tis pass
  // unchanged. The one inside "a, '=b" has to survive the way back, as it does not open its cell.
  const texts = ['=HYPERLINK("https://a.test")', '+Extra', '-5', "'tis", "a, '=b", 'Räder', ''];
  const content = csv([texts]);
  expect(content).toBe(`"'=HYPERLINK(""https://a.test"")",'+Extra,-5,'tis,"a, '=b",Räder,`);
  expect(withTexts(content)).toBe(`"=HYPERLINK(""https://a.test"")",+Extra,-5,'tis,"a, '=b",Räder,`);
});

it('lists the labels of tags by language', () => {
  const labels = new Map([['rail', TranslatedText.fromJson({ EN_US: 'Rail', DE_DE: 'Schiene' })]]);
  expect(tagLines(['rail', 'road'], labels, [Locale.EN_US, Locale.DE_DE])).toEqual([
    ['tag', 'EN_US', 'DE_DE'],
    ['rail', 'Rail', 'Schiene'],
    ['road', '', ''],
  ]);
});
