import { ChangeDetectionStrategy, Component, inject, ViewEncapsulation } from '@angular/core';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { MAT_SNACK_BAR_DATA, MatSnackBarAction, MatSnackBarActions, MatSnackBarLabel, MatSnackBarRef } from '@angular/material/snack-bar';
import { IosStatusBarService } from '@core/phone-shell/ios-status-bar.service';

export interface Toast {
  readonly text: string;
  readonly title?: string;
  readonly image?: string;
  readonly action?: string;
  /** A tap anywhere counts as the action. */
  readonly clickable?: boolean;
}

/** A tap dismisses it. */
@Component({
  selector: 'kiv-toast',
  imports: [MatButton, MatIcon, MatIconButton, MatSnackBarAction, MatSnackBarActions, MatSnackBarLabel],
  template: `
    @if (toast.image; as image) {
      <img [src]="image" alt="" />
    }
    <div matSnackBarLabel>
      @if (toast.title; as title) {
        <strong>{{ title }}</strong>
      }
      <span>{{ toast.text }}</span>
    </div>
    @if (toast.action; as action) {
      <div matSnackBarActions>
        <button matButton matSnackBarAction (click)="snackBar.dismissWithAction()">{{ action }}</button>
        <button matIconButton type="button" aria-label="Close" i18n-aria-label="@@common_lib.dialog_actions.close">
          <mat-icon svgIcon="kiv-close" />
        </button>
      </div>
    }
  `,
  styleUrl: './toast.component.scss',
  // The styles also reach the snack bar around the component.
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '(click)': 'statusBar.cancelHide(); toast.clickable ? snackBar.dismissWithAction() : snackBar.dismiss()' },
})
export class ToastComponent {
  protected readonly toast = inject<Toast>(MAT_SNACK_BAR_DATA);
  protected readonly snackBar = inject(MatSnackBarRef);
  protected readonly statusBar = inject(IosStatusBarService);
}
