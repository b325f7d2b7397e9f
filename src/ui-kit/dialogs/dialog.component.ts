/*
 * Frames the content of a dialog and turns the state of its action into what the user can do:
 * during a submission the content is inert, Cancel is disabled and the submit button is marked as
 * busy. Nothing is saved here. A press emits `submitted`, the parent starts the action and hands
 * its state back through `action`. Leaving takes another path, from Cancel or the close button to
 * `DialogService.leave`, which looks for the `aria-busy` rendered here and keeps the dialog open
 * as long as it is true.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatDialogActions, MatDialogContent, MatDialogRef, MatDialogTitle } from '@angular/material/dialog';
import { MatIcon } from '@angular/material/icon';
import type { ActionState } from '@core/view-model/user-action';
import { returnFocus } from '../layout/return-focus';
import { CloseDialogButtonComponent } from './close-dialog-button.component';
import { DialogService } from './dialog.service';

/**
 * The frame of a dialog's content: title, Cancel, the button that submits, and why that failed. Opened by `DialogService`.
 *
 * ```html
 * <mv-dialog heading="Edit meeting" submitLabel="Save" [canSubmit]="form.valid" [action]="view.saving" (submitted)="save()">
 *   <form [formGroup]="form" (submit)="save()">…</form>
 * </mv-dialog>
 * ```
 *
 * Further buttons have the attribute `dialogAction`. Without a `submitLabel` there is only a button to close it.
 */
@Component({
  selector: 'mv-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CloseDialogButtonComponent, MatButton, MatDialogActions, MatDialogContent, MatDialogTitle, MatIcon],
  template: `
    <h2 mat-dialog-title dir="auto">
      @if (icon(); as icon) {
        <mat-icon [svgIcon]="icon" />
      }
      <span>{{ heading() }}</span>
    </h2>
    <!-- What is typed while it is sent would be lost with the dialog. -->
    <mat-dialog-content [inert]="isSending()"><ng-content /></mat-dialog-content>
    <!-- Outside of what scrolls, so that it is in view. -->
    @if (action()?.error; as error) {
      <p class="mv-error-note" role="alert">{{ error }}</p>
    }
    <mat-dialog-actions>
      <ng-content select="[dialogAction]" />
      @if (submitLabel(); as label) {
        <span class="main">
          @if (canLeave()) {
            <button matButton type="button" [disabled]="!!action()?.inProgress" (click)="leave()" i18n="@@button.cancel">Cancel</button>
          }
          <button
            matButton="filled"
            type="button"
            [class.danger]="isDanger()"
            [disabled]="!canSubmit() && !action()?.inProgress"
            [attr.aria-busy]="!!action()?.inProgress"
            (click)="submitted.emit()"
          >
            {{ label }}
          </button>
        </span>
      }
    </mat-dialog-actions>
    @if (canLeave()) {
      <mv-close-dialog-button (buttonClick)="leave()" />
    }
  `,
  styles: `
    :host {
      display: contents;
    }

    h2 mat-icon {
      margin-inline-end: var(--mv-2);
      color: var(--mv-accent);
      vertical-align: text-bottom;
    }

    mat-dialog-content {
      flex: auto;
      max-height: none;
    }

    .mv-error-note {
      margin: var(--mv-2) 28px 0;
    }

    mat-dialog-actions:not(:has(button)) {
      display: none;
    }

    // Where further buttons take the whole width, these two stay side by side.
    .main {
      display: flex;

      &:not(:first-child) {
        margin-inline-start: var(--mv-2);
      }
    }

    :host-context(.mv-full-screen) {
      h2 {
        padding: max(env(safe-area-inset-top), var(--mv-2)) 60px var(--mv-2) var(--mv-4);
      }

      mat-dialog-content {
        padding-inline: var(--mv-4);
      }

      mat-dialog-actions {
        padding: var(--mv-2) var(--mv-4) max(env(safe-area-inset-bottom), var(--mv-3));
      }

      mv-close-dialog-button {
        top: max(env(safe-area-inset-top), 12px);
        right: 12px;
      }
    }

    .danger {
      --mat-button-filled-container-color: var(--mv-error);
      --mat-button-filled-label-text-color: var(--mv-on-badge);
      --mat-button-filled-state-layer-color: var(--mv-on-badge);
    }
  `,
})
export class DialogComponent {
  readonly heading = input.required<string>();
  readonly icon = input('');
  /**
   * More than a caption: if it is empty, there is neither Cancel nor a submit button, and
   * `isSending` stays false.
   */
  readonly submitLabel = input('');
  /**
   * Disables the submit button only while no action runs. During one the button stays enabled and
   * a further press emits `submitted` again, so the handler has to bear repeated calls.
   */
  readonly canSubmit = input(true);
  /** Whether there are buttons to close it. Escape and Back do so all the same, unless `onLeave` of `DialogService` keeps them from it. */
  readonly canLeave = input(true);
  /**
   * `booleanAttribute` makes the bare attribute `isDanger` count as true.
   */
  readonly isDanger = input(false, { transform: booleanAttribute });
  /** The state of the `UserAction` that submits. */
  readonly action = input<Partial<ActionState>>();
  /**
   * Comes from the submit button alone. That has the type `button` and lies outside the projected
   * content, so Enter in a field does not lead here; the form needs its own `submit` handler.
   */
  readonly submitted = output();

  private readonly dialogs = inject(DialogService);
  /**
   * Not optional: the frame can only be created within a dialog, or where a test provides the
   * reference.
   */
  private readonly dialog = inject<MatDialogRef<unknown>>(MatDialogRef);
  /**
   * Both parts are needed. With an empty `submitLabel` and `inProgress: true` this is false, so a
   * dialog that has only a close button stays usable while something runs.
   */
  protected readonly isSending = computed(() => !!this.submitLabel() && !!this.action()?.inProgress);

  constructor() {
    // Content that becomes inert cannot keep the focus. The error is passed as a function because
    // it is not known yet when the constructor runs.
    returnFocus(this.isSending, () => this.action()?.error);
  }

  /**
   * Passes no result, so a dialog closed this way answers undefined, unless a handler set by
   * `onLeave` takes over. It may stay open as well, if an action runs or the user decides to go on
   * editing.
   */
  protected leave(): void {
    void this.dialogs.leave(this.dialog);
  }
}
