/*
 * Drives the column filter through its inputs and its DOM, and checks the conditions it emits for
 * text, numbers, choices, periods and dates. `setUp` plays the part of the table: each emitted
 * condition is recorded in `given` and set as the input again, so a filter has to tell its own
 * condition from one that is set outside. Timers are fake, so a test has to advance them before a
 * delayed condition arrives.
 */
import { TestBed } from '@angular/core/testing';
import { MatIconTestingModule } from '@angular/material/icon/testing';
import { newsScreens } from '@navigation/screens/news-lib-route.service';
import { provideScreen } from '@navigation/screens/inject-screen.testing';
import { OrganizationService } from '@repositories/organization/organization.service';
import { of } from 'rxjs';
import type { ColumnCondition, ColumnFilter } from '../admin-table';
import { ColumnFilterComponent } from './column-filter.component';

/** A filter cell in a table that applies what it gives. */
function setUp(filter: ColumnFilter<string>, labels: readonly string[] = []) {
  const fixture = TestBed.createComponent(ColumnFilterComponent<string>);
  const set = (condition?: ColumnCondition) => {
    fixture.componentRef.setInput('condition', condition);
    fixture.detectChanges();
  };
  const shown = async () => {
    await Promise.resolve(); // a select looks for its value in the next turn
    fixture.detectChanges();
    return (fixture.nativeElement as HTMLElement).textContent.trim();
  };
  // Has to come before the first `set()`, whose change detection needs the required `column`.
  fixture.componentRef.setInput('column', { id: 'seats', title: 'Seats', width: 100, value: String, filter });
  fixture.componentRef.setInput('labels', labels);
  set();
  const given: (ColumnCondition | undefined)[] = [];
  fixture.componentInstance.conditionChange.subscribe((condition) => {
    given.push(condition);
    set(condition);
  });
  const element = fixture.nativeElement as HTMLElement;
  const input = () => element.querySelector('input')!;
  const inputs = () => [...element.querySelectorAll('input')].map(({ value }) => value);
  const type = (text: string, n = 0) => {
    const input = element.querySelectorAll('input')[n]!;
    input.value = text;
    input.dispatchEvent(new Event('input'));
    fixture.detectChanges();
  };
  const press = (control: HTMLElement, label: string) => {
    vi.advanceTimersByTime(300); // the list that was open before is gone
    control.click();
    fixture.detectChanges();
    // Searched in the whole document, as Material draws menus and select panels in an overlay
    // outside the component.
    const options = [...document.querySelectorAll<HTMLElement>('[role=menuitemradio], [role=option]')];
    options
      .filter((it) => it.textContent.trim() === label)
      .at(-1)!
      .click(); // the list of another filter may still be open
    fixture.detectChanges();
  };
  // Opens the operator menu where there is one, as its button comes first in the filter, and
  // otherwise the select with the choices.
  const choose = (label: string) => press(element.querySelector<HTMLElement>('button, .mat-mdc-select-trigger')!, label);
  // Passes over the operator button, which a period filter has as well, and opens the list of
  // days.
  const chooseDay = (label: string) => press(element.querySelector<HTMLElement>('.mat-mdc-select-trigger')!, label);
  return { given, set, shown, input, inputs, type, choose, chooseDay };
}

beforeEach(() => {
  vi.useFakeTimers();
  // Tokyo is nine hours ahead of UTC all year, so 10:00 in a field is 01:00Z in a condition.
  const organizationSource = () => of({ isNormal: () => true, timezone: 'Asia/Tokyo' });
  TestBed.configureTestingModule({
    imports: [MatIconTestingModule],
    providers: [provideScreen(newsScreens.list, { orgId: 'expo' }), { provide: OrganizationService, useValue: { organizationSource } }],
  });
});
afterEach(() => vi.useRealTimers());

it('searches for the first letter at once, and keeps what is typed meanwhile', () => {
  const { given, set, input, type } = setUp({ kind: 'TEXT' });
  type('r');
  type('ro');
  type('roo');
  // Only "r" has been given so far. It has come back as the condition, yet the field must keep
  // "roo".
  expect([given.length, input().value]).toEqual([1, 'roo']);
  vi.advanceTimersByTime(300);
  expect(given.at(-1)).toEqual({ field: 'seats', operator: 'contains', value: 'roo' });
  set(undefined); // all filters are cleared
  expect(input().value).toBe('');
});

it('compares numbers as numbers, and needs none to look for empty cells', () => {
  const { given, input, type, choose } = setUp({ kind: 'NUMBER' });
  // There is no number yet, so this gives undefined, the first entry in the list below.
  choose('Is greater than');
  vi.advanceTimersByTime(300);
  type('40');
  vi.advanceTimersByTime(300);
  choose('Is empty');
  vi.advanceTimersByTime(300);
  expect([input().disabled, input().value]).toEqual([true, '']);
  // The 40 went away with "Is empty", so there is nothing to compare with and undefined is given
  // again.
  choose('Is equal to');
  vi.advanceTimersByTime(300);
  expect(input().disabled).toBe(false);
  expect(given).toEqual([
    undefined,
    { field: 'seats', operator: 'gt', value: 40 },
    { field: 'seats', operator: 'isempty', value: null },
    undefined,
  ]);
});

it('lets several be chosen, also conditions of their own and none at all, and shows them when no row has them any more', async () => {
  // These compare another field than the column's own `seats`, so the filter has to pass them on
  // as they are.
  const members = (operator: 'gt' | 'lt', value: number): ColumnCondition => ({ field: 'members', operator, value });
  const [some, none] = [members('gt', 1), members('lt', 2)];
  const empty: ColumnCondition = { field: 'seats', operator: 'isempty', value: null };
  const choices = [
    { label: 'Assigned', condition: () => some },
    { label: 'Open', condition: () => none },
  ];
  const first = setUp({ kind: 'CHOICE', choices, canBeEmpty: true });
  first.choose('Assigned');
  first.choose('Is empty');
  const condition = first.given.at(-1);
  // The parts are in the order of the list, where "Is empty" stands before "Assigned", not in that
  // of the clicks. A condition that is chosen alone has no group around it.
  expect([first.given, await first.shown()]).toEqual([[some, { logic: 'or', filters: [empty, some] }], 'Is empty, Assigned']);

  // The table opens again, with other choices.
  const later = setUp({ kind: 'CHOICE', choices: choices.slice(1) });
  // Neither label is among the choices now. They are found through the condition objects
  // themselves, so an equal copy of `condition` would not do.
  later.set(condition);
  expect(await later.shown()).toBe('Is empty, Assigned');
  later.choose('(All)');
  expect([later.given, await later.shown()]).toEqual([[undefined], '(All)']);
});

it('asks for days, or for what is before, after and between times on the clock of the event', async () => {
  // Builds an expected condition from a time in UTC, on `seats` unless another field is named.
  const at = (operator: string, time: string, field = 'seats') => ({ field, operator, value: Date.parse(time) });
  const period = () => undefined;
  const { given, set, shown, choose, chooseDay, inputs, type } = setUp({ kind: 'PERIOD', label: String, period }, [
    '2026-06-16',
    '2026-06-17',
  ]);
  chooseDay('Wed, 17 Jun 2026');
  // From midnight to midnight in Tokyo, with the end left out.
  expect(given).toEqual([{ logic: 'and', filters: [at('gte', '2026-06-16T15:00Z'), at('lt', '2026-06-17T15:00Z')] }]);
  expect(await shown()).toBe('Wed, 17 Jun 2026');

  choose('Starts before');
  type('2026-06-17T10:00');
  // The time that was typed for "Starts before" is kept, and given at once as `gte`.
  choose('Starts after');
  // A range needs both times, so this gives undefined until the second one is typed.
  choose('Between date range');
  type('2026-06-17T12:30', 1);
  expect(given.slice(1)).toEqual([
    undefined,
    at('lte', '2026-06-17T01:00Z'),
    at('gte', '2026-06-17T01:00Z'),
    undefined,
    { logic: 'and', filters: [at('gte', '2026-06-17T01:00Z'), at('lte', '2026-06-17T03:30Z', 'seats:end')] },
  ]);

  // Has to work out its fields from the condition alone, while the first filter still has what was
  // typed.
  const again = setUp({ kind: 'DATE' });
  again.set(given.at(-1));
  expect(again.inputs()).toEqual(['2026-06-17T10:00', '2026-06-17T12:30']);
  expect(inputs()).toEqual(again.inputs());
  set(undefined); // all filters are cleared
  expect(await shown()).toBe('(All)');
});
