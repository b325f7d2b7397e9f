/*
 * Looks for tickets by e-mail address. It sends the same SEARCH event as the screen for codes,
 * with the address as its `text`, so one view model serves both. The address known so far fills
 * the field at the start.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { StartFrameComponent } from '@navigation/layouts/start-frame.component';
import { TicketSearchViewModel } from '../tickets/ticket-search.view-model';
import { EmailFieldComponent } from '../widgets/email-field.component';
import { OrComponent } from '../widgets/or.component';
import { ScanButtonComponent } from '../widgets/scan-button.component';

@Component({
  selector: 'kiv-login-signin-lib-search-ticket-email-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [EmailFieldComponent, MatButton, OrComponent, ReactiveFormsModule, ScanButtonComponent, StartFrameComponent],
  providers: [TicketSearchViewModel],
  templateUrl: './search-ticket-email.component.html',
  styles: '.help { font: var(--mv-caption); color: var(--mv-muted); text-align: center; text-wrap: balance; }',
})
export class SearchTicketEmailViewComponent {
  protected readonly viewModel = inject(TicketSearchViewModel);
  /**
   * Declared before `form`, which takes its start value from it; later changes of the view do not
   * overwrite what was typed.
   */
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });

  /**
   * `Validators.email` accepts an empty value, so `required` is needed beside it. It also accepts
   * a domain without a dot, such as `ada@sample`.
   */
  protected readonly form = new FormGroup({
    email: new FormControl(this.view().email, { nonNullable: true, validators: [Validators.required, Validators.email] }),
  });

  protected submit(): void {
    this.form.markAllAsTouched();
    // With an invalid address no event goes out, and the touched field explains why.
    if (this.form.valid) this.viewModel.handle({ type: 'SEARCH', text: this.form.controls.email.value });
  }
}
