/*
 * Opens a small session form in a real dialog and drives it through its buttons, the Escape key
 * and clicks on the backdrop. The host's `save` returns a subject, so a test decides when and how
 * the backend answers: a text is a refusal with its reason, an error is a failure, and completion
 * without a value is success. Before each test a dialog is opened, and `closed` records its
 * result. After each step the tests wait until dialogs and promises have settled.
 */
import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { ChangeDetectionStrategy, Component, ErrorHandler, input, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { MATERIAL_ANIMATIONS } from '@angular/material/core';
import type { MatDialogRef } from '@angular/material/dialog';
import { Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import { Subject } from 'rxjs';
import { type DialogOptions, DialogService } from '../dialogs/dialog.service';
import { provideIcons } from '../icons/icon-registry.service';
import { fakeResizeObserver } from '../layout/content-size.testing';
import { FormFieldModule } from '../material/form-field';
import { FormSegmentComponent } from './form-segment.component';
import { longFormDialog, SegmentedFormComponent } from './segmented-form.component';

const needed = (value: string) => new FormControl(value, { nonNullable: true, validators: Validators.required });
/**
 * The room's group is built by a function so that its type can also describe the input of
 * `RoomComponent`.
 */
const makeRoom = () => new FormGroup({ name: needed('Aspen') });

/**
 * A field in an `OnPush` component of its own: touching its control from outside does not render
 * it again, so it tests that `showErrors` reaches such fields.
 */
@Component({
  selector: 'mv-room',
  imports: [FormFieldModule, ReactiveFormsModule],
  template: `
    <mat-form-field>
      <input matInput [formControl]="form().controls.name" />
      <mat-error>{{ 'No room' }}</mat-error>
    </mat-form-field>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class RoomComponent {
  readonly form = input.required<ReturnType<typeof makeRoom>>();
}

@Component({
  imports: [FormFieldModule, FormSegmentComponent, ReactiveFormsModule, RoomComponent, SegmentedFormComponent],
  template: `
    <kiv-segmented-form
      label="Session"
      [formGroup]="form"
      [publish]="form.controls.isPublished"
      [isNew]="isNew()"
      [hasUploads]="hasUploads()"
      [save]="save"
      (closed)="closed($event)"
    >
      <kiv-form-segment label="Basic data"><input formControlName="name" /></kiv-form-segment>
      <kiv-form-segment label="Room"><mv-room [form]="form.controls.room" /></kiv-form-segment>
      @for (part of parts(); track part) {
        <kiv-form-segment [label]="part" />
      }
    </kiv-segmented-form>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class SessionFormComponent {
  readonly isNew = signal(false);
  readonly hasUploads = signal(false);
  readonly parts = signal<readonly string[]>([]);
  /**
   * Replaced at every save, so read it only after the press that starts the save.
   */
  answer = new Subject<string | void>();
  readonly form = new FormGroup({
    name: needed('Cold chains'),
    summary: new FormControl(TranslatedText.makeEmpty()),
    room: makeRoom(),
    isPublished: new FormControl(false, { nonNullable: true }),
  });
  readonly closed = vi.fn();
  readonly save = vi.fn(() => (this.answer = new Subject()));
}

/**
 * Real time, not fake timers: 20 ms let promise chains, rendering and dialogs finish.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve, 20));
const press = async (name: string) => {
  // Reversed, so that the topmost dialog comes first: when a question lies above the form, "Save"
  // or "Close" means the button of the question.
  const buttons = [...document.querySelectorAll('mat-dialog-container:last-of-type button, .cdk-overlay-container button')].reverse();
  buttons
    .find((button) => (button.ariaLabel ?? button.textContent?.trim()) === name)!
    .dispatchEvent(new MouseEvent('click', { bubbles: true }));
  await settled();
};
const escape = async () => {
  // The CDK recognises keys by `keyCode`, so `key` alone would not close a dialog.
  document.body.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', keyCode: 27 }));
  await settled();
};
const clickOutside = async () => {
  // The last backdrop belongs to the topmost dialog.
  [...document.querySelectorAll<HTMLElement>('.cdk-overlay-backdrop')].at(-1)!.click();
  await settled();
};
/**
 * The heading of the topmost dialog: "Session" for the form itself, or the title of a question
 * above it.
 */
const title = () => [...document.querySelectorAll('h2')].at(-1)?.textContent?.trim();

describe('SegmentedFormComponent', () => {
  let dialog: MatDialogRef<SessionFormComponent, boolean>;
  let host: SessionFormComponent;
  const closed = vi.fn();
  const handleError = vi.fn();
  // Also sets `dialog` and `host`, so a test that opens another dialog goes on with the new one.
  const open = async (options: DialogOptions) => {
    dialog = TestBed.inject(DialogService).open(SessionFormComponent, options);
    dialog.afterClosed().subscribe(closed);
    host = dialog.componentInstance;
    await settled();
  };
  const change = async (name: string) => {
    host.form.controls.name.setValue(name);
    // Setting a value from code leaves a control pristine, and a pristine form closes without a
    // question.
    host.form.markAsDirty();
    await settled();
  };

  beforeEach(async () => {
    closed.mockReset();
    // Going to a segment or an error scrolls; the stubs let these calls run without a layout.
    Element.prototype.scrollIntoView = vi.fn();
    Element.prototype.scrollBy = vi.fn();
    fakeResizeObserver();
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        provideIcons(),
        { provide: MATERIAL_ANIMATIONS, useValue: { animationsDisabled: true } },
        { provide: ErrorHandler, useValue: { handleError } },
      ],
    });
    await open(longFormDialog);
  });

  it('stays open until the backend has said yes, and says why it did not', async () => {
    await change('Warm cities');
    await press('Save');
    // While the first save runs, `submit` and `leave` return at once, so none of these three
    // presses has an effect.
    await press('Save');
    await press('Cancel');
    await escape();
    expect(host.save).toHaveBeenCalledTimes(1);

    host.answer.next('The room is taken.');
    host.answer.complete();
    await settled();
    expect(document.querySelector('[role=alert]')?.textContent).toBe('The room is taken.');

    await press('Save');
    host.answer.error(new Error('broken'));
    await settled();
    expect(document.querySelector('[role=alert]')?.textContent).toContain('something went wrong');
    // Once, for the error only: the refusal before it is an expected answer and does not reach the
    // error handler.
    expect(handleError).toHaveBeenCalledTimes(1);
    expect(closed).not.toHaveBeenCalled();

    await press('Save');
    host.answer.complete();
    await settled();
    expect(closed).toHaveBeenCalledExactlyOnceWith(true);
  });

  // The second case changes only a map inside `TranslatedText`. Plain JSON would write the same
  // text before and after, and the form would close over the new text.
  it.each([
    ['text', () => host.form.patchValue({ name: 'Warm cities by night' })],
    ['a text in several languages', () => host.form.patchValue({ summary: TranslatedText.makeSingle(Locale.DE_DE, 'Nachts') })],
  ])('stays open with what was typed while it saved, which is still unsaved: %s', async (_what, typeOn) => {
    await change('Warm cities');
    await press('Save');
    typeOn();
    const typed = host.form.getRawValue();
    host.answer.complete();
    await settled();
    expect(document.querySelector('[role=status]')?.textContent).toContain('not saved yet');
    expect(host.form.getRawValue()).toEqual(typed);
    await escape();
    expect(title()).toBe('You have changed content of this form');
    await press('Discard');
    // True although the last changes are discarded, because the first save did succeed.
    expect(closed).toHaveBeenCalledExactlyOnceWith(true);
  });

  it('stays open on Escape and a click outside if it is modal', async () => {
    dialog.close();
    await settled();
    // Closing the first dialog has called `closed` as well, which would spoil the count below.
    closed.mockReset();
    await open({ isModal: true });
    await escape();
    await clickOutside();
    expect(closed).not.toHaveBeenCalled();
    await press('Close');
    expect(closed).toHaveBeenCalledExactlyOnceWith(false);
  });

  it('can stay open on a click outside only', async () => {
    dialog.close();
    await settled();
    closed.mockReset();
    await open({ isModal: 'CLICKS' });
    await clickOutside();
    expect(closed).not.toHaveBeenCalled();
    await escape();
    expect(closed).toHaveBeenCalledExactlyOnceWith(false);
  });

  it.each(['isNew', 'hasUploads'] as const)(
    'locks the fields while it saves if a second save would add things twice: %s',
    async (reason) => {
      const isLocked = () => document.querySelector<HTMLElement>('.segments')!.inert;
      host[reason].set(true);
      // A published item skips the question whether to publish, so with `isNew` the press on
      // "Save" starts the save directly.
      host.form.controls.isPublished.setValue(true);
      await settled();
      await press('Save');
      expect(isLocked()).toBe(true);
      host.answer.next('The room is taken.');
      host.answer.complete();
      await settled();
      // A refusal unlocks the fields, so that the user can correct them.
      expect(isLocked()).toBe(false);
    },
  );

  it.each([
    ['Cancel', () => press('Cancel')],
    ['the close button', () => press('Close')],
    ['Escape', escape],
    ['a click outside', clickOutside],
  ])('asks before %s loses changes', async (_how, leave) => {
    await change('Warm cities');
    // Each way to leave is tried against three ways to dismiss the question. The form stays dirty
    // throughout, so one change is enough for all rounds.
    for (const turnAway of [() => press('Close'), escape, clickOutside]) {
      await leave();
      expect(title()).toBe('You have changed content of this form');
      await turnAway();
      expect(title()).toBe('Session');
    }
    expect(closed).not.toHaveBeenCalled();
    await leave();
    await press('Discard');
    expect(closed).toHaveBeenCalledExactlyOnceWith(false);
  });

  it('asks once when the user leaves in two ways at the same time', async () => {
    await change('Warm cities');
    const [form, dialogs] = [document.querySelector('kiv-segmented-form')!, TestBed.inject(DialogService)];
    // Both calls have to share one question: a second one would stay open after the single
    // "Discard", and its promise would never resolve.
    const answers = Promise.all([dialogs.mayClose(form), dialogs.mayClose(form)]);
    await settled();
    await press('Discard');
    expect(await answers).toEqual([true, true]);
  });

  it('closes at once when nothing was changed, and saves from the question', async () => {
    await change('Warm cities');
    await escape();
    // This is the button of the question, which runs the form's own `submit`.
    await press('Save');
    expect(host.save).toHaveBeenCalledTimes(1);
    host.answer.next('The room is taken.');
    host.answer.complete();
    await settled();
    // The refused save has left the form dirty; without this, Escape would ask again.
    host.form.markAsPristine();
    await settled();
    await escape();
    expect(closed).toHaveBeenCalledExactlyOnceWith(false);
  });

  it('shows every error of an invalid form, also in components of their own, and goes to the first', async () => {
    // The first field is still valid, so the focus has to skip it and land in the room's
    // component.
    host.form.controls.room.controls.name.setValue('');
    await press('Save');
    expect(host.save).not.toHaveBeenCalled();
    expect(document.querySelector('mat-error')?.textContent).toBe('No room');
    expect(document.activeElement).toBe(document.querySelector('mv-room input'));

    // Now both fields are invalid, and the one that comes first in the document gets the focus.
    await change('');
    await settled();
    await escape();
    await press('Edit');
    expect(document.activeElement).toBe(document.querySelector('[formcontrolname=name]'));
  });

  it.each([
    ['Save', false],
    ['Publish and Save', true],
  ])('asks whether to publish something new: %s', async (answer, isPublished) => {
    host.isNew.set(true);
    await settled();
    await press('Save');
    expect(title()).toBe('Publish before saving?');
    // Dismissing the question counts as `RETURN`, so nothing is saved.
    await escape();
    expect(host.save).not.toHaveBeenCalled();
    await press('Save');
    await press(answer);
    expect(host.save).toHaveBeenCalledTimes(1);
    expect(host.form.value.isPublished).toBe(isPublished);
  });

  it('tells a page when it is done', async () => {
    dialog.close();
    const page = TestBed.createComponent(SessionFormComponent);
    await page.whenStable();
    const element: HTMLElement = page.nativeElement;
    // `press` looks only into overlays, so the button is looked up in the page. Without a dialog,
    // the `closed` output alone carries the result.
    element.querySelector<HTMLElement>('.cancel')!.click();
    await settled();
    expect(page.componentInstance.closed).toHaveBeenCalledExactlyOnceWith(false);
  });

  it('marks the next segment when the one in view is removed', async () => {
    const current = () => document.querySelector('nav [aria-current]')?.textContent;
    host.parts.set(['Stage', 'Bar', 'Exit']);
    await settled();
    await press('Bar');
    expect(current()).toBe('Bar');
    // With the two fixed segments before them, "Bar" was at index 3, where "Exit" is now. After
    // the next removal index 3 is past the end, so the last segment, "Stage", is marked.
    host.parts.set(['Stage', 'Exit']);
    await settled();
    expect(current()).toBe('Exit');
    host.parts.set(['Stage']);
    await settled();
    expect(current()).toBe('Stage');
  });
});
