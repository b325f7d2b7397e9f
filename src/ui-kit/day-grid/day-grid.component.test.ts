/*
 * Drives the month grid as a user would, by pointer, keyboard and label, and compares what it
 * emits. Both outputs write into one list of strings, so a test sees the order of the events and
 * also an event too many. Pointer tests need the fixed rectangle from the setup, because the grid
 * finds a day from coordinates and not from the event's target.
 */
import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { Day } from '@core/time/day.api';
import { AllDayPeriod } from '@core/time/period.api';
import { periodOn } from '@core/time/period.testing';
import { provideIcons } from '../icons/icon-registry.service';
import { DayGridComponent } from './day-grid.component';

/**
 * Months count from 0, so 5 is June.
 */
const june = (day: number) => new Day(2026, 5, day);

/** Today is Wednesday, 17 June 2026, in the fourth cell of the third week, since weeks begin on Sunday. */
describe('DayGridComponent', () => {
  let fixture: ComponentFixture<DayGridComponent>;
  let element: HTMLElement;
  let chosen: string[];

  beforeEach(async () => {
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting(), provideIcons()] });
    fixture = TestBed.createComponent(DayGridComponent);
    element = fixture.nativeElement as HTMLElement;
    // Only an element within the document can take the focus, which the keyboard test reads from
    // `document.activeElement`.
    document.body.append(element);
    fixture.componentRef.setInput('allowMultiDays', true);
    chosen = [];
    fixture.componentInstance.daySelect.subscribe((day) => chosen.push(`${day}`));
    fixture.componentInstance.multiDaySelect.subscribe(({ startDay, endDay }) => chosen.push(`${startDay} to ${endDay}`));
    await fixture.whenStable();
    const days = element.querySelector('[role=rowgroup]')!;
    // Seven columns on 700 pixels and six weeks on 600 make the cells that `drag` counts on.
    days.getBoundingClientRect = () => new DOMRect(0, 0, 700, 600);
  });

  const button = (label: string) => element.querySelector<HTMLButtonElement>(`button[aria-label^="${label}"]`)!;
  const names = () => [...element.querySelectorAll('.day')].map((it) => it.getAttribute('aria-label'));

  /** Cells are 100 pixels wide and high. A cell is its week and its column, from 0. */
  async function drag(...cells: readonly string[]): Promise<void> {
    const [start = ''] = cells;
    const week = element.querySelectorAll('[role=rowgroup] .week')[Number(start[0])]!;
    const target = week.querySelectorAll('button')[Number(start[1])]!;
    // The real method throws for a pointer that is not active, and a dispatched event does not
    // make one active.
    target.setPointerCapture = vi.fn();
    const send = (type: string, cell: string) => {
      // The middle of a cell, with the week first: "24" becomes y 250 and x 450, which is cell 2 *
      // 7 + 4 = 18, counted from 31 May, and so 18 June.
      const [clientY, clientX] = [...cell].map((it) => Number(it) * 100 + 50);
      // Each event goes to the button where the drag began, as it does once that button has
      // captured the pointer.
      target.dispatchEvent(new PointerEvent(type, { clientX, clientY, isPrimary: true, bubbles: true }));
    };
    send('pointerdown', start);
    cells.slice(1).forEach((cell) => send('pointermove', cell));
    send('pointerup', cells.at(-1)!);
    // Browsers send a click after a drag too, and the grid has to ignore it. A `detail` of 1 marks
    // it as a pointer's, since `press` takes 0 for a key.
    if (!target.disabled) target.dispatchEvent(new MouseEvent('click', { detail: 1, bubbles: true }));
    await fixture.whenStable();
  }

  // Column 7 lies at x 750, outside the grid. That ends the drag for good, so coming back to "26"
  // chooses nothing. Past days are only skipped: from "24" over "22" to "23" still gives 17 to 18
  // June.
  it.each([
    ['a press', ['24'], ['2026-06-18']],
    ['a drag', ['24', '25', '32'], ['2026-06-18 to 2026-06-23']],
    ['a drag backwards', ['32', '24'], ['2026-06-18 to 2026-06-23']],
    ['a drag into the next month', ['42', '43', '44'], ['2026-06-30 to 2026-07-02']],
    ['a drag there and back', ['24', '25', '24'], ['2026-06-18']],
    ['a drag over the past', ['24', '22', '23'], ['2026-06-17 to 2026-06-18']],
    ['a drag that ends in the past', ['24', '23', '22'], []],
    ['a drag from the past', ['22', '24'], []],
    ['a drag that leaves the month', ['25', '26', '27', '26'], []],
  ])('%s chooses %s: %s', async (_, cells, expected) => {
    await drag(...cells);
    expect(chosen).toEqual(expected);
    expect(element.querySelector('.box')).toBeNull();
  });

  it('chooses single days only, unless several are allowed', async () => {
    fixture.componentRef.setInput('allowMultiDays', false);
    await fixture.whenStable();
    await drag('24');
    button('Thursday, 18 Jun').focus();
    for (const key of ['ArrowRight', 'ArrowDown']) {
      document.activeElement!.dispatchEvent(new KeyboardEvent('keydown', { key, shiftKey: true, bubbles: true }));
      // The grid moves the focus after rendering, so the next key must wait for it to reach the
      // new day.
      await fixture.whenStable();
    }
    // `click()` has a `detail` of 0, like Enter. Shift is ignored here, so the steps lead from the
    // 18th by 1 and 7 days to the 26th alone.
    (document.activeElement as HTMLElement).click();
    expect(chosen).toEqual(['2026-06-18', '2026-06-26']);
  });

  it('says what pressing a day does', async () => {
    fixture.componentRef.setInput('isPlanned', (day: Day) => day.day === 18);
    // The first period counts only for the day on which it begins, so the 19th is still free. The
    // 22nd lies in the second period and is also the third, and two suggestions can only be shown.
    fixture.componentRef.setInput('chosen', [
      periodOn(june(18), 23, 0, 120),
      AllDayPeriod.fromDays(june(20), june(22)),
      AllDayPeriod.fromDays(june(22)),
    ]);
    await fixture.whenStable();
    // The grid begins on 31 May, so index 16 is 16 June. That day is past and its label names no
    // action.
    expect(names().slice(16, 23)).toEqual([
      'Tuesday, 16 Jun 2026',
      'Wednesday, 17 Jun 2026: Make suggestion',
      'Thursday, 18 Jun 2026, you have something planned: Remove suggestion',
      'Friday, 19 Jun 2026: Make suggestion',
      'Saturday, 20 Jun 2026: Remove suggestion',
      'Sunday, 21 Jun 2026: Remove suggestion',
      'Monday, 22 Jun 2026: Show suggestions',
    ]);
  });
});
