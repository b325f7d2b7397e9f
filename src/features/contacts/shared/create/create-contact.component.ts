import { ChangeDetectionStrategy, Component, computed, inject, input, type OnInit } from '@angular/core';
import { outputFromObservable, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { emailValidator } from '@core/forms/email-address';
import type { NewContact } from '@navigation/screens/directory-lib-route.service';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { map } from 'rxjs';
import { CreateContactViewModel } from './create-contact.view-model';

const text = () => new FormControl('', { nonNullable: true });

/** The name and the e-mail address of a new contact. The frame around it has the button. */
@Component({
  selector: 'kiv-directory-lib-create-contact',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FormFieldModule, ReactiveFormsModule],
  providers: [CreateContactViewModel],
  templateUrl: './create-contact.component.html',
  styleUrl: './create-contact.component.scss',
})
export class CreateContactComponent implements OnInit {
  private readonly viewModel = inject(CreateContactViewModel);
  /** What is known of the person already. */
  readonly person = input<NewContact>({});
  /** The id of the account that the backend has added. */
  readonly added = outputFromObservable(this.viewModel.added);

  readonly view = toSignal(this.viewModel.view, { requireSync: true });
  protected readonly form = new FormGroup({
    firstName: text(),
    lastName: text(),
    email: new FormControl('', { nonNullable: true, validators: [Validators.required, emailValidator] }),
  });
  private readonly isValid = toSignal(this.form.statusChanges.pipe(map((status) => status === 'VALID')), { initialValue: false });
  /** For the button in a phone's header. */
  readonly canSubmit = computed(() => this.isValid() && !this.view().inProgress);

  ngOnInit(): void {
    const { firstName = '', lastName = '', email = '' } = this.person();
    this.form.setValue({ firstName, lastName, email });
  }

  submit(): void {
    this.form.markAllAsTouched();
    if (this.form.valid) this.viewModel.handle({ type: 'SUBMIT', ...this.form.getRawValue() });
  }
}
