/*
 * Puts `DialogComponent` around one field, feeds it the states of an action by hand, and checks
 * that the content is inert during sending and that the field has the focus again after a failure.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { MatDialogRef } from '@angular/material/dialog';
import type { ActionState } from '@core/view-model/user-action';
import { provideIcons } from '../icons/icon-registry.service';
import { DialogComponent } from './dialog.component';

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogComponent],
  template: '<mv-dialog heading="New room" submitLabel="Save" [action]="action()"><input /></mv-dialog>',
})
class FormComponent {
  readonly action = signal<ActionState>({ inProgress: false });
}

it('takes no changes while the form is sent, and leads back to the field when that has failed', async () => {
  // The component injects `MatDialogRef`, but nothing here leaves the dialog, so an empty object
  // will do.
  TestBed.configureTestingModule({ providers: [provideIcons(), { provide: MatDialogRef, useValue: {} }] });
  const fixture = TestBed.createComponent(FormComponent);
  const become = async (state: ActionState) => {
    fixture.componentInstance.action.set(state);
    await fixture.whenStable();
  };
  await fixture.whenStable();
  const content = (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>('mat-dialog-content')!;
  const field = content.querySelector('input')!;
  field.focus();
  // This counts as sending because the host sets a `submitLabel`, too.
  await become({ inProgress: true });
  expect(content.inert).toBe(true);
  // Had the field kept the focus, the last expectation would hold without anything having returned
  // it.
  field.blur(); // as browsers do
  await become({ inProgress: false, error: 'No connection' });
  expect(content.inert).toBe(false);
  expect(document.activeElement).toBe(field);
});
