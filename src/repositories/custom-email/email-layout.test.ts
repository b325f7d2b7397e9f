/*
 * Checks the corners and gaps of three blocks in a row, with and without space between them.
 */
import { blockStyle } from './email-layout';

/**
 * In CSS order: top left, top right, bottom right, bottom left.
 */
const [round, top, none, bottom] = ['12px 12px 12px 12px', '12px 12px 0px 0px', '0px 0px 0px 0px', '0px 0px 12px 12px'];

it.each([
  { name: 'apart', sectionGap: 8, gap: '8px', corners: [round, round, round] },
  { name: 'together', sectionGap: 0, gap: '0px', corners: [top, none, bottom] },
  { name: 'together, when the field is empty', sectionGap: null, gap: '0px', corners: [top, none, bottom] },
])('rounds the corners of the blocks of an e-mail that stand $name', ({ sectionGap, gap, corners }) => {
  // Block 0 is the first, block 2 the last, and block 1 neither.
  const styles = [0, 1, 2].map((block) => blockStyle({ sectionGap, sectionBorderRadius: 12 }, block === 0, block === 2));
  expect(styles.map(({ borderRadius }) => borderRadius)).toEqual(corners);
  // The last block has no margin, whatever the gap.
  expect(styles.map(({ marginBottom }) => marginBottom)).toEqual([gap, gap, '0px']);
});
