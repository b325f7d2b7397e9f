/*
 * Shows the name and description inputs of a group, bound to controls that the parent passes in.
 * The controls are built here too, so that a larger form, such as the group draft, can take them
 * in as they are. The name rules are also used by the form that edits an existing group.
 */
import { afterNextRender, ChangeDetectionStrategy, Component, type ElementRef, input, viewChild } from '@angular/core';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { FormFieldModule } from '@ui-kit/material/form-field';

/**
 * Both are needed: required lets '   ' pass, and pattern lets an empty value pass. ' a ' satisfies
 * both.
 */
export const groupNameValidators = [Validators.required, Validators.pattern(/\S/)];

/** The form controls that the fields take. */
export function groupTextControls() {
  // Being nonNullable, the controls go back to '' on reset and not to null, on which the draft's
  // trim() would throw.
  return {
    name: new FormControl('', { nonNullable: true, validators: groupNameValidators }),
    description: new FormControl('', { nonNullable: true }),
  };
}

/** The name and the description of a group. */
@Component({
  selector: 'kiv-group-lib-fields',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FormFieldModule, ReactiveFormsModule],
  template: `
    <mat-form-field hideRequiredMarker>
      <mat-label i18n="@@group_lib.name">Group name</mat-label>
      <input #name matInput autocomplete="off" [formControl]="controls().name" />
      <mat-error i18n="@@group_lib.name.missing">Give the group a name</mat-error>
    </mat-form-field>
    <mat-form-field>
      <mat-label i18n="@@group_lib.description">Description (optional)</mat-label>
      <textarea matInput rows="4" [formControl]="controls().description"></textarea>
    </mat-form-field>
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--mv-2);
    }
  `,
})
export class GroupFieldsComponent {
  readonly controls = input.required<ReturnType<typeof groupTextControls>>();
  readonly focusOnCreate = input(false);

  private readonly name = viewChild.required<ElementRef<HTMLElement>>('name');

  constructor() {
    // The input element exists only once the view is rendered. focusOnCreate is read that one
    // time, so changing it later moves no focus.
    afterNextRender(() => this.focusOnCreate() && this.name().nativeElement.focus());
  }
}
