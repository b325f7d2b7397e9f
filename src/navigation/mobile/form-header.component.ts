/*
 * Draws a bar with a close button, a title and a submit button, and leaves the submitting to the
 * surrounding form. The close button is of type `button`, as it would otherwise submit that form
 * as well.
 */
import { DialogRef } from '@angular/cdk/dialog';
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, contentChild, inject, input, type TemplateRef } from '@angular/core';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { SafeAreaComponent } from '@ui-kit/phone/safe-area.component';

/**
 * The header of a full-screen form dialog on a phone. Place it inside the `form`, which its button submits.
 * An `<ng-template #headerTitleTempRef>` in it replaces the title.
 */
@Component({
  selector: 'mobile-lib-form-header',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, MatIcon, MatIconButton, NgTemplateOutlet, SafeAreaComponent],
  template: `
    <kiv-status-bar-lib-safe-area side="top" />
    <div class="bar">
      <button matIconButton type="button" aria-label="Close" i18n-aria-label="@@common_lib.dialog_actions.close" (click)="dialog.close()">
        <mat-icon svgIcon="kiv-close" />
      </button>
      <div>
        @if (titleTemplate(); as title) {
          <ng-container [ngTemplateOutlet]="title" />
        } @else {
          <h2>{{ view().title }}</h2>
        }
      </div>
      <button matButton="filled" class="submit" type="submit" [disabled]="isSubmitDisabled()">{{ view().button }}</button>
    </div>
  `,
  styles: `
    @use 'bar';

    :host {
      display: block;
      flex: none;
      color: var(--mv-ink);
    }

    .bar {
      @include bar.bar;
    }

    h2 {
      @include bar.title;
    }

    .submit {
      justify-self: end;
      white-space: nowrap;
    }
  `,
})
export class FormHeaderComponent {
  /**
   * Required even if a template replaces the title, because the label of the submit button comes
   * from here too.
   */
  readonly view = input.required<{ readonly title: string; readonly button: string }>();
  /**
   * Disabled unless the form says otherwise: a form that does not bind this input can't be
   * submitted with the button.
   */
  readonly isSubmitDisabled = input(true);

  /**
   * Undefined if the form projects no such template, and then the plain title is shown.
   */
  protected readonly titleTemplate = contentChild<TemplateRef<unknown>>('headerTitleTempRef');
  /**
   * Has to be provided by the dialog around it, so the header can't be created outside one. It is
   * closed without a result, which lets the opener tell this from a submitted form.
   */
  protected readonly dialog = inject(DialogRef);
}
