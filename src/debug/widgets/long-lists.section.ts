import { formatNumber } from '@angular/common';
import { ChangeDetectionStrategy, Component, signal, viewChild } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { Clock } from '@core/time/clock';
import { FavoriteButtonComponent } from '@ui-kit/controls/favorite-button.component';
import type { Slice } from '@ui-kit/virtual-scroll/row-layout';
import { VirtualScrollForDirective } from '@ui-kit/virtual-scroll/virtual-scroll-for.directive';
import { type PositionQuery, VirtualScrollViewportComponent } from '@ui-kit/virtual-scroll/virtual-scroll-viewport.component';
import { addHours, addMinutes } from 'date-fns';
import { Subject } from 'rxjs';
import { SampleComponent } from './sample.component';

interface Row {
  readonly number: number;
  readonly kind: 'day' | 'session' | 'break';
  readonly title: string;
  readonly start: string;
  readonly end: string;
  readonly place: string;
}

const titles = [
  'Cold chains, warm cities',
  'Build a kerb plan in ninety minutes',
  'Cargo bikes after the pilot phase',
  'Reading a harbour by its night lights',
  'Who owns the last hundred metres?',
  'What a depot sounds like at four, and what its neighbours say about it',
  'Lunch table: first year in a new city',
];
const places = ['Main Stage', 'Room Aspen', 'Forum B', 'Online Stage', 'Winter Garden'];

const clock = new Clock('UTC', 'en-GB');
/** A hundred rows for each day: a heading, sessions, and a break after every eleven sessions. */
const rows = Array.from({ length: 5000 }, (_, i): Row => {
  const onDay = i % 100;
  const start = addMinutes(addHours(new Date('2026-03-10T08:00Z'), 24 * Math.floor(i / 100)), 5 * onDay);
  const kind = !onDay ? 'day' : onDay % 12 ? 'session' : 'break';
  const title = { day: clock.day(start), session: titles[i % titles.length]!, break: 'Coffee in the foyer' }[kind];
  const times = { start: clock.time(start), end: clock.time(addMinutes(start, 45)) };
  return { number: i + 1, kind, title, ...times, place: places[i % places.length]! };
});

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FavoriteButtonComponent, MatButton, SampleComponent, VirtualScrollForDirective, VirtualScrollViewportComponent],
  templateUrl: './long-lists.section.html',
  styleUrl: './long-lists.section.scss',
})
export class LongListsSection {
  protected readonly rows = rows;
  protected readonly number = (row: Row) => row.number;
  protected readonly kind = (row: Row) => row.kind;
  protected readonly thousands = (value: number) => formatNumber(value, 'en-US');

  protected readonly list = viewChild.required<VirtualScrollViewportComponent<Row>>('list');
  protected readonly positions = new Subject<PositionQuery<Row>>();
  protected readonly slice = signal<Slice<Row> | undefined>(undefined);
  protected readonly previous = signal<PositionQuery<Row> | undefined>(undefined);
  protected readonly favourites = signal<readonly Row[]>([]);

  protected jump(): void {
    const { first, firstOffset } = this.list().visibility();
    this.previous.set((row) => row === first && firstOffset);
    this.positions.next(({ number }) => number === 4000);
  }

  protected toggle(row: Row): void {
    this.favourites.update((favourites) =>
      favourites.includes(row) ? favourites.filter((favourite) => favourite !== row) : [...favourites, row],
    );
  }
}
