/*
 * Takes the text by which someone enters an event and passes it to `AccessViewModel`, whose view
 * comes back as a signal. One field serves join codes, ticket numbers and addresses; `ngOnInit`
 * gives it the validator and first value that suit the way in, and then starts the view model by
 * setting its params.
 */
import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  input,
  type OnInit,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatDialogRef } from '@angular/material/dialog';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { ConfigService } from '@core/config/config.service';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { emailValidator } from '@core/forms/email-address';
import { ExternalLinkDirective } from '@core/links/external-link.directive';
import { LoginService } from '@core/session/login.service';
import { TermsAndConditionsComponent } from '@navigation/layouts/terms-and-conditions.component';
import type { AccessWay } from '@navigation/signin/access-dialog';
import { LoginOrgSubscription } from '@repositories/anon-config/anon-config.api';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { EmailSentComponent } from '../email-sent/email-sent.component';
import { SigninStore } from '../signin-store';
import { FoundTicketsComponent } from '../tickets/found-tickets.component';
import { isTicketNumber } from '../tickets/ticket-view';
import { TicketListSentComponent } from '../tickets/ticket-list-sent.component';
import { EmailFieldComponent } from '../widgets/email-field.component';
import { OnboardOrgHelpComponent } from '../widgets/org-help.component';
import { AccessViewModel } from './access.view-model';

/** The content of the dialog and of the page that lead into an event: `<kiv-access [way]="{ conferenceCode: 'EXPO' }" />`. */
@Component({
  selector: 'kiv-access',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    OnboardOrgHelpComponent,
    EmailFieldComponent,
    EmailSentComponent,
    ExternalLinkDirective,
    FormFieldModule,
    FoundTicketsComponent,
    MatButton,
    MatProgressSpinner,
    ReactiveFormsModule,
    TermsAndConditionsComponent,
    TicketListSentComponent,
  ],
  providers: [AccessViewModel],
  templateUrl: './access.component.html',
  styleUrl: './access.component.scss',
})
export class AccessComponent implements OnInit {
  /**
   * The address in the sign-in store goes before the one of the login service. It is read once,
   * and used when the way has an `orgId`.
   */
  private readonly email = inject(SigninStore).currentUser.email ?? inject(LoginService).email() ?? '';

  /** Stays the same. */
  readonly way = input.required<AccessWay>();

  /** The page shows the logo itself. */
  protected readonly isDialog = !!inject(MatDialogRef, { optional: true });
  protected readonly website = inject(ConfigService).website;
  protected readonly viewModel = inject(AccessViewModel);
  /**
   * Undefined until the view model has read the event, hence the `?.` at its readers.
   */
  protected readonly view = toSignal(this.viewModel.view);

  /**
   * False until the event is loaded, and for join codes, which have no event.
   */
  protected readonly takesTicket = computed(() => this.view()?.event?.subscription === LoginOrgSubscription.TICKET);

  /** An e-mail address or the number of a ticket, or a join code. */
  protected readonly text = new FormControl('', { nonNullable: true, validators: Validators.required });
  protected readonly form = new FormGroup({ text: this.text });

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const isSearching = computed(() => this.view()?.page.page === 'SEARCH');
    // Waits for the render, because the query needs the input in the DOM. `isSearching` is a
    // computed boolean, so the effect runs again when the search page comes or goes, and not for
    // each new view, which would pull the focus back while someone is elsewhere. With a screen
    // keyboard, focusing could open it over the page.
    if (this.isDialog && !inject(DeviceDetectService).hasScreenKeyboard)
      afterRenderEffect(() => isSearching() && element.querySelector<HTMLElement>('form input')?.focus());
    // `setValue` leaves the field pristine, so a suggestion that arrives late still gets in. Once
    // the user has typed, the field is dirty and keeps its text.
    effect(() => this.text.pristine && this.text.setValue(this.view()?.suggestedCode ?? this.text.value));
  }

  /**
   * The required input cannot be read in the constructor, so everything that depends on the way is
   * set up here.
   */
  ngOnInit(): void {
    const { orgId, conferenceCode = '' } = this.way();
    const isTicket = (text: string) => this.takesTicket() && isTicketNumber(text);
    // Asks `takesTicket` at each validation, since the event arrives later. Setting the value
    // below also runs the new validator, which adding it does not.
    if (orgId) this.text.addValidators((control) => (isTicket(control.value) ? null : emailValidator(control)));
    this.text.setValue(orgId ? this.email : conferenceCode);
    this.viewModel.params.set(this.way());
  }

  protected submit(): void {
    // Untouched fields would otherwise show no error after a submit that is refused.
    this.form.markAllAsTouched();
    if (this.form.valid) this.viewModel.handle({ type: 'SEARCH', text: this.text.value });
  }
}
