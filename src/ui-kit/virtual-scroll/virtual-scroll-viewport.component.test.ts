/*
 * Tests a long list in a small host component with a faked layout, where a row's height follows
 * from its number. Expected scroll positions can thus be calculated exactly. One shared setup
 * returns helpers that change the rows or scroll, then wait until rendering is stable.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { fakeResizeObserver } from '../layout/content-size.testing';
import { Subject } from 'rxjs';
import type { Visibility } from './row-layout';
import { VirtualScrollForDirective } from './virtual-scroll-for.directive';
import { type PositionQuery, VirtualScrollViewportComponent } from './virtual-scroll-viewport.component';

@Component({
  imports: [VirtualScrollForDirective, VirtualScrollViewportComponent],
  template: `
    <virtual-scroll-viewport [initialScrollPosition]="initial" [scrollPosition]="positions" (visible)="reports.push($event)">
      <p *virtualScrollFor="let row of rows(); trackBy: key; sizeBy: kind">{{ row }}</p>
    </virtual-scroll-viewport>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class ListComponent {
  /**
   * Read once when the list starts, so it must be set before the first rendering.
   */
  initial?: PositionQuery<number>;
  readonly rows = signal<readonly number[] | undefined>(undefined);
  readonly positions = new Subject<PositionQuery<number>>();
  readonly reports: Visibility<number>[] = [];
  readonly key = (row: number) => row;
  readonly kind = (row: number) => row % 10 === 0;
}

/** Fakes the layout, which tests lack: the window is 400 px high, every tenth row 30, the others 70. */
function fakeLayout(): { height: number; readonly resize: ReturnType<typeof fakeResizeObserver> } {
  // The getter below reads this on every access, so a test can hide the list later by setting 0.
  const layout = { height: 400, resize: fakeResizeObserver() };
  vi.spyOn(Element.prototype, 'clientHeight', 'get').mockImplementation(() => layout.height);
  vi.spyOn(Element.prototype, 'scrollHeight', 'get').mockReturnValue(1e6);
  vi.stubGlobal('getComputedStyle', (row: Element) => ({ height: Number(row.textContent) % 10 ? '70px' : '30px' }));
  return layout;
}

describe('VirtualScrollViewportComponent', () => {
  afterEach(() => {
    vi.restoreAllMocks();
    vi.unstubAllGlobals();
  });

  const numbers = (start: number, end: number) => Array.from({ length: end - start }, (_, i) => start + i);

  async function create(initial?: PositionQuery<number>) {
    const layout = fakeLayout();
    const fixture = TestBed.createComponent(ListComponent);
    const list = fixture.componentInstance;
    list.initial = initial;
    await fixture.whenStable();
    const viewport = fixture.nativeElement.querySelector('virtual-scroll-viewport') as HTMLElement;
    const show = async (rows: readonly number[]) => {
      list.rows.set(rows);
      await fixture.whenStable();
    };
    const scroll = async (top: number) => {
      viewport.scrollTop = top;
      viewport.dispatchEvent(new Event('scroll'));
      await fixture.whenStable();
    };
    return { layout, fixture, list, viewport, show, scroll };
  }
  // For lists from row 0. Above row 45, the five rows 0 to 40 that divide by ten are 40 px lower:
  // 3150 - 200 = 2950.
  const top = (row: number) => 70 * row - 40 * Math.ceil(row / 10);

  it('opens at the row that was asked for, once it is there', async () => {
    const { show, viewport, scroll } = await create((row) => row === 500 && 20);
    await show(numbers(0, 100));
    expect(viewport.scrollTop).toBe(0);
    viewport.scrollTop = 300; // to show what has got the focus
    await show(numbers(0, 1000));
    // The query waited for row 500, which starts at 33000. The 300 px scrolled before must not be
    // added.
    expect(viewport.scrollTop).toBe(top(500) + 20);
    expect(viewport.querySelectorAll('p').length).toBeLessThan(20);

    // A match uses the query up, so later rows must not pull the list back.
    await scroll(1000);
    await show(numbers(0, 1001));
    expect(viewport.scrollTop).toBe(1000);
  });

  it('keeps its place when rows come in above, and when it was hidden', async () => {
    const { show, viewport, scroll, layout } = await create();
    await show(numbers(100, 1000));
    await scroll(7000);
    await show(numbers(90, 1000));
    // Ten new rows: nine of 70 and one of 30.
    expect(viewport.scrollTop).toBe(7000 + 660);

    // The height changes first, as the list reads it on a resize. While hidden, it ignores the
    // lost scroll position, yet still moves its place by the rows added.
    layout.height = 0;
    layout.resize(viewport, {});
    viewport.scrollTop = 0;
    await show(numbers(80, 1000));
    layout.height = 400;
    layout.resize(viewport, { height: 400 });
    expect(viewport.scrollTop).toBe(7000 + 2 * 660);
  });

  it('reports what is seen at most once in a second', async () => {
    // RxJS throttles with setInterval, so the test controls the second, while setTimeout stays
    // real.
    vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'Date'] });
    const { show, list, scroll } = await create();
    await show(numbers(0, 1000));
    for (const top of [1000, 2000, 3000]) await scroll(top);
    expect(list.reports).toHaveLength(1);
    vi.advanceTimersByTime(1000);
    vi.useRealTimers();
    expect(list.reports).toHaveLength(2);
    // The last position counts: row 45 starts at 2950, so 50 px of it are above the window.
    expect(list.reports[1]).toMatchObject({ first: 45, firstOffset: 3000 - top(45) });
  });
});
