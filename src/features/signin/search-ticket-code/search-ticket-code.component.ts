/*
 * Asks for a code and hands it to the ticket search. The field starts with the join code that the
 * view model knows, and a filled field is sent as a SEARCH event. What the search leads to is
 * decided in `TicketSearchViewModel`.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { StartFrameComponent } from '@navigation/layouts/start-frame.component';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { TicketSearchViewModel } from '../tickets/ticket-search.view-model';

@Component({
  selector: 'kiv-login-signin-lib-search-ticket-code-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FormFieldModule, MatButton, ReactiveFormsModule, StartFrameComponent],
  providers: [TicketSearchViewModel],
  templateUrl: './search-ticket-code.component.html',
})
export class SearchTicketCodeViewComponent {
  protected readonly viewModel = inject(TicketSearchViewModel);
  /**
   * Needs a value at once, since `form` reads `joinCode` during initialisation; `toSignal` throws
   * if there is none.
   */
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });

  protected readonly form = new FormGroup({
    code: new FormControl(this.view().joinCode, { nonNullable: true, validators: Validators.required }),
  });

  protected submit(): void {
    // Material shows a field's error once it is touched, so this makes the required message appear
    // even if the user submits straight away.
    this.form.markAllAsTouched();
    if (this.form.valid) this.viewModel.handle({ type: 'SEARCH', text: this.form.controls.code.value });
  }
}
