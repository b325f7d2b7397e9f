import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA } from '@angular/material/dialog';
import { MatIcon } from '@angular/material/icon';
import { fileSize } from '@core/files/file-stats';
import { LocaleService } from '@core/locale/locale.service';
import { DialogComponent } from '@ui-kit/dialogs/dialog.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { EmailDialogViewModel } from './email-dialog.view-model';

/** An email of a chat as it was sent. */
@Component({
  selector: 'mv-email-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogComponent, LoadErrorComponent, MatButton, MatIcon],
  providers: [EmailDialogViewModel],
  templateUrl: './email-dialog.component.html',
  styleUrl: './email-dialog.component.scss',
})
export class EmailDialogComponent {
  private readonly language = inject(LocaleService).acceptLanguage();
  protected readonly viewModel = inject(EmailDialogViewModel);
  protected readonly view = toSignal(this.viewModel.view);

  constructor() {
    this.viewModel.params.set(inject(MAT_DIALOG_DATA));
  }

  protected sizeOf(bytes: number): string {
    return fileSize(bytes, this.language);
  }
}
