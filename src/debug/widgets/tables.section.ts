/*
 * Shows the virtual table twice: with sessions laid over a grid of hours and rooms, and with a
 * number in each cell. All data is generated once at module level by fixed formulas, so it is the
 * same on every visit. The first table reports what is visible, and a signal keeps that for the
 * note below it and for the way back. Jumping stores the current position and then sets an anchor,
 * which flows through the computed view into the table.
 */
import { formatNumber } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { Clock } from '@core/time/clock';
import { Day } from '@core/time/day.api';
import type { VirtualTableScrollPosition, VirtualTableView, VirtualTableVisibility } from '@ui-kit/virtual-table/virtual-table';
import {
  VirtualTableCellDirective,
  VirtualTableComponent,
  VirtualTableLeftHeaderDirective,
  VirtualTableOverlayDirective,
  VirtualTableTopHeaderDirective,
} from '@ui-kit/virtual-table/virtual-table.component';
import { addMinutes } from 'date-fns';
import { SampleComponent } from './sample.component';

const titles = [
  'Cold chains, warm cities',
  'Cargo bikes after the pilot phase',
  'Who owns the last hundred metres?',
  'First year in a new city',
];
/**
 * A fixed zone and locale, so the labels do not depend on the settings of the browser.
 */
const clock = new Clock('UTC', 'en-GB');
const firstHour = new Date('2026-03-10T08:00Z');
/**
 * Takes fractions of an hour as well: 1.25 becomes 75 minutes, which is 09:15 on the first day,
 * and 24 is 08:00 on the next.
 */
function timeAt(hours: number): string {
  const time = addMinutes(firstHour, 60 * hours);
  return `${clock.part('weekday', time)} ${clock.time(time)}`;
}

const rooms = Array.from({ length: 40 }, (_, index) => ({ index, name: `Room ${index + 1}` }));
/**
 * Three days of 24 rows without a break for the night, so row 24 is again 08:00.
 */
const hours = Array.from({ length: 72 }, (_, index) => ({ index, time: timeAt(index) }));
/** A session every 75 minutes in each room. */
const sessions = Array.from({ length: 57 * rooms.length }, (_, i) => {
  const column = i % rooms.length;
  // Rows count in hours, and the room shifts the start by 0, 15 or 30 minutes. Session 85 is the
  // third in column 5, so it starts at 1.25 × 2 + 2 / 4 = 3, which is 11:00. The last one ends at
  // 70.5 + 1 = 71.5, still within the 72 rows.
  const row = 1.25 * Math.floor(i / rooms.length) + (column % 3) / 4;
  // A height of 1 is an hour, which leaves a quarter free before the next session in the room, so
  // none overlap. As 40 is divisible by 5, the half-hour sessions all fall into the same rooms: 1,
  // 6, 11 and so on.
  const place = { trackBy: `${i}`, row, column, width: 1, height: i % 5 ? 1 : 0.5 };
  return { ...place, title: titles[i % titles.length]!, details: `${timeAt(row)}, ${rooms[column]!.name}` };
});

const months = Array.from({ length: 12 }, (_, index) => ({ index, name: clock.part('month', new Day(2026, index, 1)) }));
const floors = Array.from({ length: 30 }, (_, index) => ({ index, name: `Floor ${index + 1}` }));

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    MatButton,
    SampleComponent,
    VirtualTableCellDirective,
    VirtualTableComponent,
    VirtualTableLeftHeaderDirective,
    VirtualTableOverlayDirective,
    VirtualTableTopHeaderDirective,
  ],
  template: `
    <mv-sample caption="2,280 sessions, of which only those near the window are in the page">
      <button matButton="outlined" (click)="jump()">Jump to room 20 on the second day</button>
      @if (previous(); as position) {
        <button matButton (click)="anchor.set(position)">Back to where I was</button>
      }
      <div class="frame">
        <kiv-virtual-table-lib-container aria-label="Sessions by room and time" [view]="view()" (visibility)="visibility.set($event)">
          <div *kivVirtualTableLibTopHeader="let room of view()" class="heading">{{ room.name }}</div>
          <div *kivVirtualTableLibLeftHeader="let hour of view()" class="heading">{{ hour.time }}</div>
          <button *kivVirtualTableLibOverlay="let session of view()" class="session" (click)="chosen.set(session.title)">
            <strong>{{ session.title }}</strong>
            {{ session.details }}
          </button>
        </kiv-virtual-table-lib-container>
      </div>
      @if (visibility(); as seen) {
        <p class="note">
          In the page: {{ seen.columns[0]?.name }} to {{ seen.columns.at(-1)?.name }}. Pressed: {{ chosen() ?? 'nothing' }}
        </p>
      }
    </mv-sample>
    <mv-sample caption="With cells">
      <div class="frame low">
        <kiv-virtual-table-lib-container aria-label="Visitors by floor and month" [view]="visitors">
          <div *kivVirtualTableLibTopHeader="let month of visitors" class="heading">{{ month.name }}</div>
          <div *kivVirtualTableLibLeftHeader="let floor of visitors" class="heading">{{ floor.name }}</div>
          <div *kivVirtualTableLibCell="let floor of visitors; let month = column" class="cell">{{ count(floor.index, month.index) }}</div>
        </kiv-virtual-table-lib-container>
      </div>
    </mv-sample>
  `,
  styles: `
    .frame {
      display: flex;
      height: 480px;
      margin: var(--mv-3) 0;
      border: 1px solid var(--mv-line);
      border-radius: var(--mv-r-l);
      overflow: hidden;
    }

    .low {
      height: 240px;
    }

    .heading {
      padding: var(--mv-2);
      color: var(--mv-ink);
      font: var(--mv-label);
    }

    .session {
      width: 100%;
      height: 100%;
      padding: var(--mv-1) var(--mv-2);
      border: 0;
      border-left: 3px solid var(--mv-accent);
      background: var(--mv-tint);
      color: var(--mv-on-tint);
      font: var(--mv-caption);
      text-align: start;
      overflow: hidden;
      cursor: pointer;

      strong {
        display: block;
      }
    }

    .cell {
      padding: var(--mv-2);
      text-align: end;
      font: var(--mv-body-s);
    }

    .note {
      color: var(--mv-muted);
      font: var(--mv-caption);
    }
  `,
})
export class TablesSection {
  protected readonly anchor = signal<VirtualTableScrollPosition | undefined>(undefined);

  /**
   * Only the anchor can change here, so the table gets a new view object after a jump or a return
   * and the same one otherwise.
   */
  protected readonly view = computed(() => ({
    geometry: { cellWidth: 180, cellHeight: 80, headerWidth: 90, headerHeight: 40 },
    rows: hours,
    columns: rooms,
    overlays: sessions,
    scrollPosition: this.anchor(),
  }));
  /**
   * Checked against the type of a view without being widened to it, so the template still knows
   * the name and index of a floor and a month.
   */
  protected readonly visitors = {
    geometry: { cellWidth: 110, cellHeight: 40, headerWidth: 90, headerHeight: 40 },
    rows: floors,
    columns: months,
    overlays: [],
  } satisfies VirtualTableView;

  /**
   * Undefined until the table first reports, and the note stays away until then.
   */
  protected readonly visibility = signal<VirtualTableVisibility<(typeof hours)[number], (typeof rooms)[number]> | undefined>(undefined);
  protected readonly previous = signal<VirtualTableScrollPosition | undefined>(undefined);
  protected readonly chosen = signal<string | undefined>(undefined);

  protected jump(): void {
    // Has to be read before the anchor moves the table, or the place to return to would be lost.
    // Without a report yet it is undefined, and the button to go back stays hidden.
    this.previous.set(this.visibility()?.scrollPosition);
    // Instead of pixels the position names its row and column through functions: offset 0 for the
    // one that is meant, undefined for the others. Index 24 is 08:00 on the second day, and index
    // 19 is "Room 20", as names count from 1. Each jump makes a new object, so the signal changes
    // even if the last jump went to the same place.
    this.anchor.set({
      rowOffset: ({ index }) => (index === 24 ? 0 : undefined),
      columnOffset: ({ index }) => (index === 19 ? 0 : undefined),
    });
  }

  /**
   * Computed from the indexes rather than drawn at random, so a cell that is scrolled away and
   * back shows the same number. Results lie between 100 and 4,099. Floor 1 in month 0 gives 7919 %
   * 4000 + 100 = 4019, shown as "4,019".
   */
  protected count(floor: number, month: number): string {
    return formatNumber(((floor * 7919 + month * 104729) % 4000) + 100, 'en-US');
  }
}
