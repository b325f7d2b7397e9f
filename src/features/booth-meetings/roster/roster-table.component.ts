import { ChangeDetectionStrategy, Component, computed, input, output, untracked } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { EventStatusBadgeComponent } from '@features/agenda/shared/event-status-badge.component';
import type { EventType } from '@repositories/organization/event-type';
import { PortraitComponent } from '@ui-kit/images/portrait.component';
import {
  tableSize,
  type VirtualTableGeometry,
  type VirtualTableLine,
  type VirtualTableScrollPosition,
  type VirtualTableView,
} from '@ui-kit/virtual-table/virtual-table';
import {
  VirtualTableCellDirective,
  VirtualTableComponent,
  VirtualTableLeftHeaderDirective,
  VirtualTableOverlayDirective,
  VirtualTableTopHeaderDirective,
} from '@ui-kit/virtual-table/virtual-table.component';
import type { RosterRow, RosterTable } from './roster-table';
import type { RosterEvent } from './roster.view-model';

const geometry: VirtualTableGeometry = { cellWidth: 264, cellHeight: 64, headerWidth: 96, headerHeight: 36 };
/** For "12:30 AM GMT+1", in the night that has an hour twice. */
const wideGeometry: VirtualTableGeometry = { ...geometry, headerWidth: 144 };
const longestTime = '12:30 AM'.length;
const SCROLLBAR = 20;

/** The directions of the arrow keys, in rows and columns. */
const steps: Readonly<Record<string, readonly [number, number]>> = {
  ArrowUp: [-1, 0],
  ArrowDown: [1, 0],
  ArrowLeft: [0, -1],
  ArrowRight: [0, 1],
};

/** The times of a day, each with the places that visitors can book. */
@Component({
  selector: 'kiv-edit-event-booth-lib-roster-edit',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    EventStatusBadgeComponent,
    MatButton,
    MatIcon,
    PortraitComponent,
    VirtualTableCellDirective,
    VirtualTableComponent,
    VirtualTableLeftHeaderDirective,
    VirtualTableOverlayDirective,
    VirtualTableTopHeaderDirective,
  ],
  templateUrl: './roster-table.component.html',
  styleUrl: './roster-table.component.scss',
})
export class RosterTableComponent {
  readonly eventType = input.required<EventType>();
  readonly table = input.required<RosterTable>();
  /** The table scrolls to the first time that can be changed when this changes. */
  readonly tableKey = input.required<string>();
  readonly action = output<RosterEvent>();

  private readonly scrollPosition = computed((): VirtualTableScrollPosition => {
    this.tableKey();
    const first = untracked(() => Math.max(this.ahead()[0]?.index ?? 0, 0));
    const offsetOf = (wanted: number) => (line: VirtualTableLine) => (line.index === wanted ? 0 : undefined);
    return { rowOffset: offsetOf(first), columnOffset: offsetOf(0) };
  });
  protected readonly ahead = computed(() => this.table().rows.filter(({ isPast }) => !isPast));
  protected readonly changeable = computed(() => this.ahead().filter(({ isFormer, isOpen }) => !isFormer || isOpen));
  protected readonly isDayOpen = computed(() => this.changeable().every(({ isOpen }) => isOpen));
  protected readonly view = computed((): VirtualTableView<RosterRow> => {
    const { rows, columns, now } = this.table();
    const timeLine = now === undefined ? [] : [{ trackBy: 'now', row: now, column: 0, width: columns.length, height: 0 }];
    const isWide = rows.some(({ start, end }) => Math.max(start.length, end.length) > longestTime);
    return { geometry: isWide ? wideGeometry : geometry, rows, columns, overlays: timeLine, scrollPosition: this.scrollPosition() };
  });

  /** So that the columns do not fill the window: one more would make all of them narrower, and move another place under the mouse. */
  protected readonly maxWidth = computed(() => tableSize(this.view(), this.view().geometry).width + SCROLLBAR);

  protected toggleDay(): void {
    const isOpen = this.isDayOpen();
    this.toggle(
      this.changeable().filter((row) => row.isOpen === isOpen),
      isOpen,
    );
  }

  /** Closes all places of these times, or opens the usual ones. */
  protected toggle(rows: readonly RosterRow[], areOpen: boolean): void {
    this.plan(rows, areOpen ? 0 : this.table().places);
  }

  /** Opens this place and those before it, or closes this one and those after it. */
  protected toggleCell(row: RosterRow, column: number): void {
    this.plan([row], row.cells[column] === 'OPEN' ? column : column + 1);
  }

  protected move(event: Event): void {
    const { key, target, currentTarget } = event as KeyboardEvent;
    const [row, column] = (target as HTMLElement).dataset['place']?.split(' ').map(Number) ?? [];
    const step = steps[key];
    if (row === undefined || column === undefined || !step) return;
    event.preventDefault();
    (currentTarget as HTMLElement).querySelector<HTMLElement>(`[data-place="${row + step[0]} ${column + step[1]}"]`)?.focus();
  }

  private plan(rows: readonly RosterRow[], places: number): void {
    this.action.emit({ type: 'PLACES', eventType: this.eventType(), times: rows.map(({ time }) => time), places });
  }
}
