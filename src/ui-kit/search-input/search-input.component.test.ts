/*
 * Renders the search field in a host with a form control, a results template and a log of its
 * events, then acts on it as a user would. The host's signals stand for what a search returns, so
 * a test sets them and waits for rendering before it reads the DOM. `create` sets this up anew for
 * each test and returns the host's fields together with helpers that act on the input.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatIconTestingModule } from '@angular/material/icon/testing';
import { SearchInputComponent } from './search-input.component';

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ReactiveFormsModule, SearchInputComponent],
  template: `
    <kiv-search-input
      [formControl]="control"
      [found]="found()"
      [resultsTemplate]="hasResults() ? results : null"
      (searchInput)="events.push(['input', $event])"
      (searchChange)="events.push(['change', $event])"
      (clearIconClick)="events.push(['clear'])"
    />
    <ng-template #results
      ><button class="result">{{ control.value }}</button></ng-template
    >
  `,
})
class HostComponent {
  readonly control = new FormControl('pine');
  readonly found = signal<number | undefined>(undefined);
  readonly hasResults = signal(false);
  /**
   * One entry per event, in the order of emission: the name, then the text if there is one.
   */
  readonly events: string[][] = [];
}

async function create() {
  TestBed.configureTestingModule({ imports: [MatIconTestingModule] });
  const fixture = TestBed.createComponent(HostComponent);
  document.body.append(fixture.nativeElement);
  await fixture.whenStable();
  const input = (fixture.nativeElement as HTMLElement).querySelector('input')!;
  // Looked up at each call, because the button leaves the DOM when there is nothing to clear.
  const clearButton = () => (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>('[aria-label="Clear"]');
  // Setting `value` from a script fires no event, so the `input` event is sent by hand.
  const type = (text: string) => {
    input.value = text;
    input.dispatchEvent(new Event('input'));
    return fixture.whenStable();
  };
  return { ...fixture.componentInstance, fixture, input, clearButton, type };
}

it('tells screen readers what a search has found, once that is certain', async () => {
  const { found, fixture, type } = await create();
  const status = () => (fixture.nativeElement as HTMLElement).querySelector('[role=status]')!.textContent.trim();
  const told = [status()];
  for (const count of [0, 1, 12]) {
    found.set(count);
    await fixture.whenStable();
    told.push(status());
  }
  // `found` is still 12 here: it is the typing that has to empty the status.
  await type('');
  expect([...told, status()]).toEqual(['', '0 results', '1 result', '12 results', '']);
});

it('carries the text of its control both ways, and empties it', async () => {
  const { control, events, fixture, input, clearButton, type } = await create();
  expect(input.value).toBe('pine');

  await type('kerb');
  input.dispatchEvent(new Event('change'));
  expect(control.value).toBe('kerb');

  // `clear` goes through `edit`, so the log gets `input` and `change` with an empty text before
  // `clear`.
  clearButton()!.click();
  await fixture.whenStable();
  expect([control.value, input.value, document.activeElement, clearButton()]).toEqual(['', '', input, null]);
  expect(events).toEqual([['input', 'kerb'], ['change', 'kerb'], ['input', ''], ['change', ''], ['clear']]);

  // A disabled field has no clear button, although it holds a text.
  control.setValue('harbour');
  control.disable();
  await fixture.whenStable();
  expect([input.value, input.disabled, clearButton()]).toEqual(['harbour', true, null]);
});

it('shows results while it is in use and there are some, until one is chosen or the user goes elsewhere', async () => {
  const { fixture, hasResults, input, type } = await create();
  const result = () => document.querySelector<HTMLElement>('.result');
  // Results alone do not open the list: `isInUse` stays false until the user types.
  hasResults.set(true);
  await fixture.whenStable();
  expect(result()).toBeNull();

  // Typing opens the list again before each ending. The one that takes the results away has to be
  // last, as nothing could open after it.
  const endings = [
    () => result()!.click(),
    () => document.body.click(),
    () => input.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true })),
    () => hasResults.set(false),
  ];
  for (const end of endings) {
    await type('pi');
    expect(result()).not.toBeNull();
    end();
    await fixture.whenStable();
    expect(result()).toBeNull();
  }
});
