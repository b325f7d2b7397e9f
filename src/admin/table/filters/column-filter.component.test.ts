import { TestBed } from '@angular/core/testing';
import { MatIconTestingModule } from '@angular/material/icon/testing';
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
  const type = (text: string) => {
    input().value = text;
    input().dispatchEvent(new Event('input'));
    fixture.detectChanges();
  };
  const choose = (label: string) => {
    element.querySelector<HTMLElement>('button, .mat-mdc-select-trigger')!.click();
    fixture.detectChanges();
    const options = [...document.querySelectorAll<HTMLElement>('[role=menuitemradio], [role=option]')];
    options.find((it) => it.textContent.trim() === label)!.click();
    fixture.detectChanges();
  };
  return { given, set, shown, input, type, choose };
}

beforeEach(() => {
  vi.useFakeTimers();
  TestBed.configureTestingModule({ imports: [MatIconTestingModule] });
});
afterEach(() => vi.useRealTimers());

it('searches for the first letter at once, and keeps what is typed meanwhile', () => {
  const { given, set, input, type } = setUp({ kind: 'TEXT' });
  type('r');
  type('ro');
  type('roo');
  expect([given.length, input().value]).toEqual([1, 'roo']);
  vi.advanceTimersByTime(300);
  expect(given.at(-1)).toEqual({ field: 'seats', operator: 'contains', value: 'roo' });
  set(undefined); // all filters are cleared
  expect(input().value).toBe('');
});

it('compares numbers as numbers, and needs none to look for empty cells', () => {
  const { given, input, type, choose } = setUp({ kind: 'NUMBER' });
  choose('Is greater than');
  vi.advanceTimersByTime(300);
  type('40');
  vi.advanceTimersByTime(300);
  choose('Is empty');
  vi.advanceTimersByTime(300);
  expect([input().disabled, input().value]).toEqual([true, '']);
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

it('shows what is chosen, also if it is a condition of its own or no row has it any more', async () => {
  const full: ColumnCondition = { field: 'members', operator: 'gt', value: 1 };
  const members = setUp({ kind: 'CHOICE', choices: [{ label: 'Assigned', condition: () => full }] });
  members.choose('Assigned');
  expect([members.given, await members.shown()]).toEqual([[full], 'Assigned']);
  members.choose('(All)');
  expect(members.given.at(-1)).toBe(undefined);

  const days = setUp({ kind: 'LABEL', label: String }, ['Monday']);
  days.set({ field: 'seats', operator: 'eq', value: 'Sunday' });
  expect(await days.shown()).toBe('Sunday');
});
