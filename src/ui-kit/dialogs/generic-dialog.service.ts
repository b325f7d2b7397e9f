import { inject, Injectable } from '@angular/core';
import { type Observable, takeUntil } from 'rxjs';
import { type DialogOptions, DialogService } from './dialog.service';
import { GenericDialogComponent, type GenericDialogOptions } from './generic-dialog.component';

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
  private readonly dialogs = inject(DialogService);

  open<Action>(
    options: GenericDialogOptions<Action> & { readonly clickOutsideToClose?: boolean; readonly closeOnNavigation?: boolean },
  ): Observable<Action | '' | undefined> {
    return this.openTemplate(options, {
      isModal: !options.closeButton && !options.clickOutsideToClose,
      closeOnNavigation: options.closeOnNavigation ?? true,
    });
  }

  /** For a dialog with the caller's own content; `config` overrides the settings made here. */
  openTemplate<Action>(options: GenericDialogOptions<Action>, config?: DialogOptions): Observable<Action | '' | undefined> {
    const id = `dialog-${count++}`;
    // A title labels the dialog automatically; without one, the text is the label.
    const text = options.text && { [options.title ? 'ariaDescribedBy' : 'ariaLabelledBy']: `${id}-text` };
    const dialog = this.dialogs.open<GenericDialogComponent<Action>, Action | ''>(GenericDialogComponent, {
      size: 'small',
      autoFocus: 'first-tabbable',
      isModal: !options.closeButton,
      id,
      ...text,
      ...config,
      data: { ...options, leave: (result) => void this.dialogs.leave(dialog, result) } satisfies GenericDialogOptions<Action>,
    });
    options.isOver?.pipe(takeUntil(dialog.afterClosed())).subscribe(() => dialog.close());
    return dialog.afterClosed();
  }
}
