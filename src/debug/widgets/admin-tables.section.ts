import { DeleteButtonComponent } from '@admin/card/delete-button.component';
import { AdminTableComponent, TableCellDirective } from '@admin/table/admin-table.component';
import type { AdminTable, RowOrder } from '@admin/table/admin-table';
import { fromServer, inMemory } from '@admin/table/table-rows';
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import { Clock } from '@core/time/clock';
import { noSelection } from '@repositories/grid/grid-selection.api';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { addMinutes } from 'date-fns';
import { BehaviorSubject, map, of, timer } from 'rxjs';
import { SampleComponent } from './sample.component';

interface Ticket {
  readonly id: string;
  readonly name: string;
  readonly email: string;
  readonly category: string;
  readonly courses: readonly string[];
  readonly price: number;
  readonly isUsed: boolean;
  readonly bought: Date;
}

const clock = new Clock('UTC', 'en-GB');
const pick = <T>(values: readonly T[], i: number) => values[i % values.length]!;
const firstNames = ['Amara', 'Mateo', 'Ingrid', 'Kenji', 'Yasmin', 'Tobias', 'Mei', 'Hugo', 'Clara', 'Nadia', 'Oskar'];
const lastNames = ['Lindqvist', 'Olivarez', 'Solheim', 'Moritake', 'Aydiner', 'Renner', 'Tanaka-Ross', 'Marchetto', 'Vogtland', 'Petrenko'];
const categories = ['Full pass', 'Day pass', 'Digital pass', 'Speaker', 'Exhibitor staff'];
const tickets = Array.from({ length: 2000 }, (_, i): Ticket => {
  const [first, last] = [pick(firstNames, i), pick(lastNames, 7 * i + Math.floor(i / 10))];
  return {
    id: `SX26-${(46656 + 7919 * i).toString(36).toUpperCase()}`,
    name: `${first} ${last}`,
    email: `${first}.${last}@example.test`.toLowerCase(),
    category: pick(categories, 3 * i + Math.floor(i / 7)),
    courses: i % 3 ? ['On-site'] : ['On-site', 'Online'],
    price: 40 + 35 * (i % 9),
    isUsed: i % 5 < 3,
    bought: addMinutes(new Date('2026-02-02T09:00Z'), 97 * i),
  };
});

const ticketTable: AdminTable<Ticket> = {
  key: 'SAMPLE',
  rowId: ({ id }) => id,
  isSelectable: true,
  columns: [
    { id: 'isUsed', title: 'Used', width: 110, value: ({ isUsed }) => isUsed, filter: { kind: 'YES_NO' } },
    { id: 'name', title: 'Name', width: 190, isTitle: true, value: ({ name }) => name, filter: { kind: 'TEXT' } },
    { id: 'id', title: 'Ticket ID', width: 130, value: ({ id }) => id, filter: { kind: 'TEXT' } },
    { id: 'email', title: 'E-mail', width: 270, value: ({ email }) => email, filter: { kind: 'TEXT' } },
    {
      id: 'category',
      title: 'Category',
      width: 150,
      value: ({ category }) => category,
      filter: { kind: 'CHOICE', choices: categories.map((label) => ({ label, value: label })) },
    },
    { id: 'course', title: 'Course', width: 150, value: ({ courses }) => courses, isSortable: false, filter: { kind: 'TEXT' } },
    { id: 'price', title: 'Price', width: 110, align: 'end', value: ({ price }) => price, filter: { kind: 'NUMBER' } },
    {
      id: 'bought',
      title: 'Bought',
      width: 160,
      isHidden: true,
      value: ({ bought }) => bought,
      text: ({ bought }) => clock.dateAndTime(bought),
      filter: { kind: 'LABEL', label: ({ bought }) => clock.part('month', bought) },
    },
  ],
};

interface Room {
  readonly id: string;
  readonly order: number;
  readonly capacity: number;
  readonly name: TranslatedText;
}

const roomTable: AdminTable<Room> = {
  key: 'ORDERED_SAMPLE',
  rowId: ({ id }) => id,
  orderOf: ({ order }) => order,
  columns: [
    { id: 'capacity', title: 'Capacity', width: 120, align: 'end', value: ({ capacity }) => capacity },
    { id: 'name', title: 'Name', width: 260, isPerLocale: true, isTitle: true, value: ({ name }) => name },
  ],
};

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [AdminTableComponent, DeleteButtonComponent, MatButton, MatIcon, SampleComponent, TableCellDirective, TagComponent],
  template: `
    <mv-sample caption="2,000 rows in memory, of which some can be picked">
      <mv-admin-table
        class="mv-console"
        [table]="ticketTable"
        [rows]="tickets"
        (open)="opened.set($event.name)"
        (selection)="picked.set($event)"
      >
        <button matButton="outlined" [disabled]="picked() === none"><mat-icon svgIcon="kiv-download" />Check-Ins</button>
        <ng-template mvCell="isUsed" [mvCellOf]="ticketTable" let-ticket>
          @if (ticket.isUsed) {
            <mv-tag tone="success">Used</mv-tag>
          } @else {
            No
          }
        </ng-template>
      </mv-admin-table>
      <p>Opened: {{ opened() }}</p>
    </mv-sample>
    <mv-sample caption="From a slow server, whose second page fails at first">
      <mv-admin-table class="mv-console" [table]="ticketTable" [rows]="slowTickets" />
    </mv-sample>
    <mv-sample caption="Rows that the user orders">
      <mv-admin-table
        class="mv-console"
        [table]="roomTable"
        [rows]="rooms"
        [locales]="locales"
        [reorder]="reorder"
        (open)="opened.set($event.id)"
      >
        <button matButton="outlined">Add</button>
        <ng-template mvCell="commands" [mvCellOf]="roomTable" let-room let-label="label">
          <mv-delete-button [name]="label" (buttonClick)="remove(room)" />
        </ng-template>
      </mv-admin-table>
    </mv-sample>
  `,
})
export class AdminTablesSection {
  protected readonly ticketTable = ticketTable;
  protected readonly roomTable = roomTable;
  protected readonly locales = [Locale.EN_US, Locale.DE_DE];
  protected readonly none = noSelection;
  protected readonly picked = signal(noSelection);
  protected readonly opened = signal('nothing');
  protected readonly tickets = inMemory(of(tickets), ticketTable);

  private failures = 1;
  protected readonly slowTickets = fromServer<Ticket>(({ skip, take }) =>
    timer(1000).pipe(map(() => (skip && this.failures-- > 0 ? undefined : { rows: tickets.slice(skip, skip + take), total: 12_000 }))),
  );

  private readonly held = new BehaviorSubject<readonly Room[]>(
    ['Forum', 'Harbour hall', 'Workshop A', 'Workshop B', 'Roof terrace'].map((name, order) => ({
      id: name,
      order,
      capacity: 400 - 80 * order,
      name: TranslatedText.fromJson({ EN_US: name, DE_DE: `${name} (DE)` }),
    })),
  );
  protected readonly rooms = inMemory(this.held, roomTable);
  /** Moving the roof terrace to the top is refused. */
  protected readonly reorder = (changes: readonly RowOrder<Room>[]) =>
    timer(500).pipe(
      map(() => {
        if (changes.some(({ row, order }) => row.id === 'Roof terrace' && !order)) return 'The roof terrace has to stay below.';
        const orders = new Map(changes.map(({ row, order }) => [row.id, order]));
        const rooms = this.held.value.map((room) => ({ ...room, order: orders.get(room.id) ?? room.order }));
        this.held.next(rooms.sort((a, b) => a.order - b.order));
        return undefined;
      }),
    );

  protected remove({ id }: Room): void {
    this.held.next(this.held.value.filter((room) => room.id !== id));
  }
}
