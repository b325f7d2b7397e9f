import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { GenericDialogService } from './generic-dialog.service';

export interface ConfirmationDialogData {
  readonly title?: string;
  readonly text: string | Promise<string>;
  /** The caption of the OK button. */
  readonly ok?: string;
  readonly okKind?: 'danger';
  /** The caption of the cancel button. */
  readonly cancel?: string;
  readonly hideCancel?: boolean;
}

@Injectable({ providedIn: 'root' })
export class ConfirmationDialogService {
  private readonly dialogs = inject(GenericDialogService);

  /** Resolves on OK, and rejects when the dialog closes in another way. Callers that only inform can ignore the rejection. */
  open({ title, text, ok, okKind, cancel, hideCancel }: ConfirmationDialogData): Promise<void> {
    const result = this.dialogs.openTemplate(
      {
        title,
        text,
        cancelButton: hideCancel ? undefined : { label: cancel ?? $localize`:@@confirmation_dialog.cancel:Cancel`, action: false },
        submitButton: { label: ok ?? $localize`:@@confirmation_dialog.ok:OK`, action: true, kind: okKind },
      },
      { isModal: false, autoFocus: '[type=submit]' },
    );
    const confirmed = firstValueFrom(result).then((isOk) => (isOk ? undefined : Promise.reject()));
    confirmed.catch(() => undefined);
    return confirmed;
  }
}
