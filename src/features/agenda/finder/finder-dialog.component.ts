/*
 * Shows the finder's current screen inside a dialog frame. The component keeps no state of its
 * own: the view model emits views, the template draws the latest one, and clicks and typing go
 * back to `handle` as finder events. The title, icon and buttons come from the same view as the
 * content, so they change together. The dialog's data starts the flow, and a completed booking
 * ends it by closing the dialog.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { DialogComponent } from '@ui-kit/dialogs/dialog.component';
import { FinderMessageComponent } from './finder-message.component';
import { FinderStepComponent } from './finder-step.component';
import { FinderViewModel } from './finder.view-model';

/** Each of the finder's screens on a desktop. */
@Component({
  selector: 'kiv-pair-finder-lib-overlay-content',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogComponent, FinderMessageComponent, FinderStepComponent, MatButton],
  providers: [FinderViewModel],
  template: `
    <mv-dialog [heading]="view()?.title ?? ''" [icon]="view()?.isVideocall ? 'kiv-videocam' : 'kiv-meeting'">
      <div class="step">
        @if (view(); as view) {
          <kiv-pair-finder-lib-pair-finder [heading]="view.title" [view]="view.content" (action)="viewModel.handle($event)" />
          <kiv-pair-finder-lib-message [view]="view" (action)="viewModel.handle($event)" />
        }
      </div>
      @if (view()?.back; as back) {
        <button dialogAction matButton type="button" (click)="viewModel.handle(back)" i18n="@@signin_lib.back">Back</button>
      }
      @if (view()?.forward; as forward) {
        <button
          dialogAction
          matButton="filled"
          type="button"
          disabledInteractive
          [disabled]="!forward.event"
          [attr.aria-busy]="view()?.booking?.inProgress"
          (click)="forward.event && viewModel.handle(forward.event)"
        >
          {{ forward.label }}
        </button>
      }
    </mv-dialog>
  `,
  styles: `
    :host {
      --finder-surface: var(--mv-raised);
    }

    /* As high in each step, so that the buttons stay where they are. */
    .step {
      display: flex;
      flex-direction: column;
      height: clamp(280px, 100dvh - 180px, 620px);
    }

    kiv-pair-finder-lib-pair-finder {
      flex: 1;
      align-content: start;
      margin-inline: -28px;
      padding-inline: 28px;
      overflow: auto;
    }
  `,
})
export class FinderDialogComponent {
  /**
   * Provided by this component, so each opened dialog has its own choices, and they go away with
   * it.
   */
  protected readonly viewModel = inject(FinderViewModel);
  /**
   * Undefined until the first view arrives. The template therefore reads `view()?.` and shows an
   * empty heading and no buttons until then.
   */
  protected readonly view = toSignal(this.viewModel.view);

  constructor() {
    const dialog = inject(MatDialogRef);
    this.viewModel.params.set(inject(MAT_DIALOG_DATA));
    // `takeUntilDestroyed()` without an argument needs an injection context, so this subscription
    // has to be made in the constructor.
    this.viewModel.booked.pipe(takeUntilDestroyed()).subscribe(() => dialog.close());
  }
}
