import { inject, Injectable } from '@angular/core';
import { MatDialog, MatDialogConfig } from '@angular/material/dialog';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { Observable } from 'rxjs';
import { GenericDialogComponent, GenericDialogOptions } from './generic-dialog.component';

let count = 0;

/**
 * Asks the user a short question.
 *
 * ```ts
 * this.dialogs.open({
 *   title: 'Leave the workshop?',
 *   text: 'Your seat goes to the next person on the list.',
 *   cancelButton: { label: 'Cancel' },
 *   submitButton: {
 *     label: 'Leave workshop',
 *     kind: 'danger',
 *     run: () => this.workshops.remove(id),
 *     refused: () => 'You could not leave it.',
 *   },
 * });
 * ```
 *
 * The result is the `action` of the button that closed the dialog. Anything else means that the user dismissed it:
 * the close button gives the empty string; Escape, a click outside and navigation give undefined.
 *
 * A dialog closes with its screen. One that concerns the whole app, such as an error popup, sets `closeOnNavigation: false`.
 */
@Injectable({ providedIn: 'root' })
export class GenericDialogService {
  private readonly dialog = inject(MatDialog);
  private readonly device = inject(DeviceDetectService);

  open<Action>(
    options: GenericDialogOptions<Action> & { readonly clickOutsideToClose?: boolean; readonly closeOnNavigation?: boolean },
  ): Observable<Action | '' | undefined> {
    return this.openTemplate(options, {
      ...(this.device.isPhone ? {} : { width: '', minWidth: '390px' }),
      disableClose: !options.closeButton && !options.clickOutsideToClose,
      closeOnNavigation: options.closeOnNavigation ?? true,
    });
  }

  /** For a dialog with the caller's own content; `config` overrides the settings made here. */
  openTemplate<Action>(options: GenericDialogOptions<Action>, config?: MatDialogConfig): Observable<Action | '' | undefined> {
    const id = `dialog-${count++}`;
    // A title labels the dialog automatically; without one, the text is the label.
    const text = options.text && { [options.title ? 'ariaDescribedBy' : 'ariaLabelledBy']: `${id}-text` };
    return this.dialog
      .open<GenericDialogComponent<Action>, GenericDialogOptions<Action>, Action | ''>(GenericDialogComponent, {
        width: this.device.isPhone ? '580px' : '390px',
        maxWidth: 'min(1024px, 100vw - 32px)',
        maxHeight: 'calc(100vh - 32px)',
        enterAnimationDuration: 320,
        exitAnimationDuration: 200,
        id,
        ...text,
        disableClose: !options.closeButton,
        closePredicate: (_result, _config, dialog) => !(dialog as GenericDialogComponent<Action> | null)?.isRunning(),
        ...config,
        data: options,
      })
      .afterClosed();
  }
}
