/*
 * Puts together the account page from its sections and describes the text fields that two of its
 * lists contain. The descriptions are plain data: AccountFieldsComponent turns each list it is
 * given into a form, using the name to read and send the value, and the validator with its error
 * text to refuse a wrong one. The view model only tells whether the account is still loading and
 * whether billing is to be shown. The remaining sections get their data without passing through
 * this class.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Validators } from '@angular/forms';
import { socialAddressValidator } from '@core/links/social-link';
import { LocaleService } from '@core/locale/locale.service';
import { countryChoices } from '@core/values/country-choices';
import { AccountBillingComponent } from './account-billing.component';
import { AccountDeleteComponent } from './account-delete.component';
import { AccountEmailsComponent } from './account-emails.component';
import { type AccountField, AccountFieldsComponent } from './account-fields.component';
import { AccountPhotoComponent } from './account-photo.component';
import { AccountPrefsViewModel } from './account-prefs.view-model';
import { AccountSubscriptionComponent } from './account-subscription.component';

/** What belongs to the user's account in every event. */
@Component({
  selector: 'kiv-settings-lib-account-prefs',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    AccountBillingComponent,
    AccountDeleteComponent,
    AccountEmailsComponent,
    AccountFieldsComponent,
    AccountPhotoComponent,
    AccountSubscriptionComponent,
  ],
  providers: [AccountPrefsViewModel],
  templateUrl: './account-prefs.component.html',
  styleUrls: ['../settings-page.scss', './account-prefs.component.scss'],
})
export class AccountPrefsComponent {
  private readonly viewModel = inject(AccountPrefsViewModel);
  /**
   * Read synchronously, so the account stream behind the view must already hold a value, even if
   * that value is undefined while loading.
   */
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });

  /**
   * The first name is required, the last name may stay empty and is then sent as null. A `name`
   * must be one of AccountFieldName, as it is also the key in the account; `autocomplete` holds
   * the standard HTML tokens by which browsers fill in a form.
   */
  protected readonly nameFields: readonly AccountField[] = [
    {
      name: 'firstName',
      label: $localize`:@@first_name:First name`,
      autocomplete: 'given-name',
      validator: Validators.required,
      errorText: $localize`:@@login_signin_lib.email_input.you_must_enter_a_value:You must enter a value`,
    },
    { name: 'lastName', label: $localize`:@@last_name:Last name`, autocomplete: 'family-name' },
  ];
  /** Each is saved alone. */
  protected readonly companyFields: readonly AccountField[] = [
    { name: 'jobTitle', label: $localize`:@@settings_lib.work.job_title:Job title`, autocomplete: 'organization-title' },
    { name: 'companyName', label: $localize`:@@settings_lib.work.company:Company`, autocomplete: 'organization' },
    { name: 'location', label: $localize`:@@settings_lib.work.location:City`, autocomplete: 'address-level2' },
    {
      name: 'country',
      label: $localize`:@@settings_lib.work.country:Country`,
      options: countryChoices(inject(LocaleService).acceptLanguage()),
    },
    {
      name: 'website',
      label: $localize`:@@settings_lib.work.website:Website`,
      autocomplete: 'url',
      validator: socialAddressValidator('website'),
      errorText: $localize`:@@onboard_lib.step_social.invalid_website:Not a valid web address`,
    },
  ];
}
