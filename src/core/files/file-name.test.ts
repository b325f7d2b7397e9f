/*
 * Checks how a file name is split, freed of direction marks and made into a title, with or without
 * the user's names.
 */
import { FileName, plainFileName } from './file-name';
import { FileNameRecommenderService } from './file-name-recommender.service';

describe('file names', () => {
  it.each([
    ['photo.JPEG', 'photo', 'JPEG'],
    ['archive.tar.gz', 'archive.tar', 'gz'],
    ['pdf', 'pdf', ''],
  ])('have an ending: %s', (name, ...expected) => {
    const file = new FileName(name);
    expect([file.base, file.extension]).toEqual(expected);
  });

  it.each([
    ['Invoice \u202Efdp.exe', 'Invoice fdp.exe'],
    ['\u2067fdp.Invoice.exe\u2069', 'fdp.Invoice.exe'],
    ['\u200Fpdf.\u200FInvoice.\u200Fexe', 'pdf.Invoice.exe'],
    ['فاتورة ٢.pdf', 'فاتورة ٢.pdf'],
  ])('read in the order in which they are written: %j', (name, plain) => expect(plainFileName(name)).toBe(plain));

  // A title ends before the word that would take it past 30 characters: "How To Find Your Way
  // Around It" has exactly 30, so "at" is left out. A first word of 31 leaves nothing, hence
  // "Untitled".
  it.each([
    ['Report_Q4_2023_v2 (final).pdf', 'Report'],
    ['floor-planV12.north (a) hall (b).png', 'Floor Plan North Hall'],
    ['übersicht_März2026_iPhone.key', 'Übersicht IPhone'],
    ['Broschüre & Co #1 100%.pdf', 'Broschüre & Co'],
    ['how to find your way around it at last.pdf', 'How To Find Your Way Around It'],
    [`${'a'.repeat(31)} plan.pdf`, 'Untitled PDF'],
    ['2026', 'Untitled '],
  ])('make a title of %s', (name, title) => expect(new FileName(name).readableName).toBe(title));

  // Spellings with both names go first, so "MiaBergs" disappears whole. An empty name adds no
  // spelling, which is why "Mia" stays in the third title.
  it.each([
    ['Mia', 'Berg', 'MiaBergs_notes.txt', 'Notes'],
    ['Mia', 'Berg', 'slides-mia-BERG.pdf', 'Slides'],
    ['', 'Berg', 'Bergs_slides_Mia.pdf', 'Slides Mia'],
    ['', '', 'MiaBergs_notes.txt', 'MiaBergs Notes'],
  ])('leave "%s" "%s" out of the title of %s', (firstName, lastName, name, title) => {
    const recommender = new FileNameRecommenderService();
    recommender.setUserData({ firstName, lastName });
    expect(recommender.getReadableTitle(name)).toBe(title);
  });
});
