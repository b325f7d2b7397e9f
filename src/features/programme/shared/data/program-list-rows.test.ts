import { OrgEventId } from '@core/ids/org-ids';
import { TimedPeriod } from '@core/time/period.api';
import type { ProgramData, ProgramItem } from '@repositories/program/lecture-program-data.service';
import { lineUpRows } from './program-list-rows';

describe('The rows of the line-up', () => {
  it('hold the sessions that begin together, under the headings of their days', () => {
    const starts = ['2026-03-10T10:00', '2026-03-10T10:00', '2026-03-10T10:05', ...Array(7).fill('2026-03-11T10:05')];
    const items = starts.map((start, i) => ({
      lecture: { orgEventId: OrgEventId.make('expo', `session${i}`) },
      localized: TimedPeriod.fromDates(new Date(start), new Date(`${start.slice(0, 10)}T2${i}:00`)),
    }));
    const rows = lineUpRows(items as unknown as ProgramItem[], {} as ProgramData);
    expect(rows.map((row) => (row.itemType === 'LINE_UP' ? row.cards.map(({ id }) => id.at(-1)).join() : row.day.toString()))).toEqual([
      '2026-03-10',
      '0,1',
      '2',
      '2026-03-11',
      '3,4,5,6,7,8',
      '9',
    ]);
  });
});
