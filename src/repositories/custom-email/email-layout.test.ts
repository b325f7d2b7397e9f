import { blockStyle } from './email-layout';

it.each([
  ['apart', 8, [8, '12px 12px 12px 12px'], [8, '12px 12px 12px 12px'], [0, '12px 12px 12px 12px']],
  ['together', 0, [0, '12px 12px 0px 0px'], [0, '0px 0px 0px 0px'], [0, '0px 0px 12px 12px']],
  ['together, when the field is empty', null, [0, '12px 12px 0px 0px'], [0, '0px 0px 0px 0px'], [0, '0px 0px 12px 12px']],
])('rounds the corners of the blocks of an e-mail that stand %s', (_, sectionGap, ...expected) => {
  const layout = { sectionGap, sectionBorderRadius: 12 };
  const styles = [blockStyle(layout, true, false), blockStyle(layout, false, false), blockStyle(layout, false, true)];
  expect(styles).toEqual(expected.map(([gap, borderRadius]) => ({ marginBottom: `${gap}px`, borderRadius })));
});
