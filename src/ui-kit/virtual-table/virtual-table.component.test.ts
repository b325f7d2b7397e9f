/*
 * Tests that a table scrolls to the anchor in its view once, and otherwise keeps the user's
 * position and the elements already drawn. One host signal holds the whole view; the test replaces
 * parts of it in turn, so each step builds on the scroll position left by the one before.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { fakeResizeObserver } from '../layout/content-size.testing';
import type { VirtualTableScrollPosition } from './virtual-table';
import { VirtualTableComponent, VirtualTableOverlayDirective } from './virtual-table.component';

const lines = (count: number) => Array.from({ length: count }, (_, index) => ({ index }));
/**
 * Each call makes a new object, which the table takes as a new anchor, since it compares by
 * identity.
 */
const at = (row: number): VirtualTableScrollPosition => ({
  rowOffset: ({ index }) => (index === row ? 0 : undefined),
  columnOffset: () => undefined,
});

@Component({
  imports: [VirtualTableComponent, VirtualTableOverlayDirective],
  template: `
    <kiv-virtual-table-lib-container [view]="view()">
      <p *kivVirtualTableLibOverlay="let item of view()">{{ item.trackBy }}</p>
    </kiv-virtual-table-lib-container>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class TableComponent {
  readonly view = signal({
    geometry: { cellWidth: 100, cellHeight: 50, headerWidth: 0, headerHeight: 0 },
    rows: lines(0),
    columns: lines(3),
    overlays: lines(500).map(({ index }) => ({ trackBy: `${index}`, row: index, column: 0, width: 1, height: 1 })),
    scrollPosition: at(100),
  });
}

describe('VirtualTableComponent', () => {
  afterEach(() => vi.restoreAllMocks());

  it('scrolls to each new anchor once, when there are rows, and keeps the elements that stay', async () => {
    fakeResizeObserver();
    // The table ignores measurements while its height is 0, so no anchor would apply without this.
    vi.spyOn(Element.prototype, 'clientHeight', 'get').mockReturnValue(400);
    vi.spyOn(Element.prototype, 'clientWidth', 'get').mockReturnValue(300);
    const fixture = TestBed.createComponent(TableComponent);
    const table = fixture.nativeElement.querySelector('kiv-virtual-table-lib-container') as HTMLElement;
    const { view } = fixture.componentInstance;
    const drawn = () => new Map([...table.querySelectorAll('p')].map((element) => [element.textContent, element]));
    const change = async (changes: Partial<ReturnType<typeof view>>) => {
      view.update((old) => ({ ...old, ...changes }));
      await fixture.whenStable();
    };
    await fixture.whenStable();
    // The anchor waits, as there are no rows yet.
    expect(table.scrollTop).toBe(0);

    await change({ rows: lines(500) });
    expect(table.scrollTop).toBe(5000);
    // The window at 5000 shows rows 100 to 107; 98 to 108 adds those drawn just outside.
    await vi.waitFor(() => expect([...drawn().keys()]).toEqual(lines(11).map(({ index }) => `${index + 98}`)));
    const before = drawn();

    table.scrollTop = 5100;
    table.dispatchEvent(new Event('scroll'));
    // The spread in change keeps the same anchor object, so the table must stay at 5100.
    await change({ rows: lines(501) });
    expect(table.scrollTop).toBe(5100);
    expect(drawn().get('105')).toBe(before.get('105'));

    await change({ scrollPosition: at(20) });
    expect(table.scrollTop).toBe(1000);
    expect(drawn().has('20')).toBe(true);
  });
});
