/*
 * Joins the page for bug reports to its view model and holds the note that the user writes. The
 * view model is provided here, so it is made anew with each page and reads the log at that moment.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { forgetUndone } from '@core/forms/forget-undone';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { BugreportPrefsViewModel } from './bugreport-prefs.view-model';
import { DiagnosisComponent } from './diagnosis.component';
import { LogViewerComponent } from './log-viewer.component';

/** Sends a description of a fault together with the log of this device, which it shows. */
@Component({
  selector: 'kiv-settings-lib-bugreport-prefs',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DiagnosisComponent, FormFieldModule, LogViewerComponent, MatButton, ReactiveFormsModule],
  providers: [BugreportPrefsViewModel],
  templateUrl: './bugreport-prefs.component.html',
  styleUrls: ['../settings-page.scss', './bugreport-prefs.component.scss'],
})
export class BugreportPrefsComponent {
  protected readonly viewModel = inject(BugreportPrefsViewModel);
  /**
   * Both sources of the view have to emit on subscription, or `toSignal` throws here.
   */
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
  /**
   * The view model keeps no copy of this text; it gets it with the `SEND` event.
   */
  protected readonly note = new FormControl('', { nonNullable: true });

  constructor() {
    forgetUndone(this.note);
  }
}
