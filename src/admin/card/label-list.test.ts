/*
 * Runs the label list against an event that is in German alone, and reads the text inputs that it
 * draws. Most tests write the entries straight into the component and listen through
 * `registerOnChange` or look at the page. The last one needs a real form control around the list,
 * because what it checks depends on the control becoming pristine.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatIconTestingModule } from '@angular/material/icon/testing';
import { Locale } from '@core/locale/locale.api';
import { TranslatedText, type TranslatedTextJson } from '@core/locale/translated-text.api';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { provideScreen } from '@navigation/screens/inject-screen.testing';
import { newsScreens } from '@navigation/screens/news-lib-route.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { of } from 'rxjs';
import { labelEntries, type LabelEntry, labelsOf } from './label-entry';
import { LabelListComponent } from './label-list.component';

/**
 * Binds the list to a control, so that a test can mark that control as pristine from outside.
 */
@Component({
  template: '<mv-label-list tableKey="SPONSOR_CATEGORY" [formControl]="control" />',
  imports: [LabelListComponent, ReactiveFormsModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class FormComponent {
  readonly control = new FormControl<readonly LabelEntry[]>([]);
}

let fixture: ComponentFixture<LabelListComponent>;
const element = () => fixture.nativeElement as HTMLElement;
const fields = () => [...element().querySelectorAll<HTMLInputElement>('input[type=text]')];

/** Shows the labels as an event does that is only in German. */
function show(labels: Readonly<Record<string, TranslatedTextJson>>): void {
  const texts = Object.entries(labels).map(([tag, label]) => [tag, TranslatedText.fromJson(label)] as const);
  // Takes the place of a form, which would call `writeValue` itself. The order of the keys becomes
  // the order of the rows.
  fixture.componentInstance.writeValue(labelEntries(Object.keys(labels), new Map(texts)));
  fixture.autoDetectChanges();
}

beforeEach(() => {
  // The one language here gives the list its German column; further columns come from languages
  // that the written labels have.
  const event = { isNormal: () => true, locales: [Locale.DE_DE] };
  TestBed.configureTestingModule({
    imports: [MatIconTestingModule],
    providers: [
      provideStoreWith(),
      provideScreen(newsScreens.list, { orgId: 'expo' }),
      { provide: OrganizationService, useValue: { organizationSource: () => of(event) } },
    ],
  });
  fixture = TestBed.createComponent(LabelListComponent);
  fixture.componentRef.setInput('tableKey', 'SPONSOR_CATEGORY');
});

it('keeps what is typed in each column, also in that of a language that the event no longer has', async () => {
  let sent: unknown;
  fixture.componentInstance.registerOnChange((entries) => (sent = labelsOf(entries)));
  const labels = { gold: { DE_DE: 'Gold', EN_US: 'Gold' }, silver: { EN_US: 'Silver' } };
  show(labels);
  // The inputs come row by row, German before English: gold has both, silver has an empty German
  // one. Index 1 below is therefore the English name of gold.
  await vi.waitFor(() => expect(fields().map(({ value }) => value)).toEqual(['Gold', 'Gold', '', 'Silver']));
  fields()[1]!.value = 'Golden';
  fields()[1]!.dispatchEvent(new Event('input'));
  // Silver must come back without a German text: its empty input is not an entry of its own.
  expect(sent).toEqual({ ...labels, gold: { DE_DE: 'Gold', EN_US: 'Golden' } });
});

// The new row is looked up as the last of the table body, so this covers an empty list as well as
// rows that are already there.
it.each([0, 3, 8])('is ready for the name of an entry that is added to %d others', async (count) => {
  show(Object.fromEntries(Array.from({ length: count }, (_, i) => [`tag${i}`, { DE_DE: `Tag ${i}` }])));
  await vi.waitFor(() => expect(fields()).toHaveLength(count));
  // Lets timers that are already waiting run before the click, so that the table has settled.
  await new Promise((resolve) => setTimeout(resolve));
  await fixture.whenStable();
  element().querySelector('button')!.click();
  await fixture.whenStable();
  // One column of names means one input for a row; the empty label of the new entry adds no
  // language.
  expect(fields()).toHaveLength(count + 1);
  expect(document.activeElement).toBe(fields().at(-1));
});

it('keeps room for a message about a new entry until that is saved', async () => {
  const form = TestBed.createComponent(FormComponent);
  form.autoDetectChanges();
  const list = form.nativeElement as HTMLElement;
  await vi.waitFor(() => expect(list.querySelector('button')).not.toBeNull());
  list.querySelector('button')!.click();
  await vi.waitFor(() => expect(list.querySelector('.has-room')).not.toBeNull());
  // Stands for a save: the list gives up the room when its control is pristine again, without a
  // new value being written.
  form.componentInstance.control.markAsPristine();
  await vi.waitFor(() => expect(list.querySelector('.has-room')).toBeNull());
});
