import { CdkTextareaAutosize } from '@angular/cdk/text-field';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, type ValidatorFn, Validators } from '@angular/forms';
import { MatOption, MatSelect } from '@angular/material/select';
import { socialAddressValidator } from '@core/links/social-link';
import { LocaleService } from '@core/locale/locale.service';
import { countryChoices } from '@core/values/country-choices';
import type { VendorUpdate } from '@repositories/vendor/vendor.api';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { FormSegmentComponent } from '@ui-kit/segmented-form/form-segment.component';
import { SegmentedFormComponent } from '@ui-kit/segmented-form/segmented-form.component';
import { TranslatedTextInputComponent } from '@ui-kit/translated-text/translated-text-inputs';
import { SectionForm } from '../section-dialog';
import { profileChanges, profileOf, socialNetworks } from './profile-changes';
import { invalidEmail } from './profile-texts';

/** With or without a country's code, in any of the usual notations: "+49 (0)40 123-45". */
const phoneNumber = /^\s*\+?(?:[\s()./-]*\d){4,}[\s()./-]*$/;

const socials: Readonly<Record<(typeof socialNetworks)[number], { readonly name: string; readonly example: string }>> = {
  linkedin: { name: 'LinkedIn', example: 'https://www.linkedin.com/company/…' },
  facebook: { name: 'Facebook', example: 'https://www.facebook.com/…' },
  instagram: { name: 'Instagram', example: 'https://www.instagram.com/…' },
  youtube: { name: 'YouTube', example: 'https://www.youtube.com/@…' },
  twitter: { name: 'X', example: 'https://x.com/…' },
  xing: { name: 'XING', example: 'https://www.xing.com/pages/…' },
};

const text = (value: string, validators: ValidatorFn | null = null) => new FormControl(value, { nonNullable: true, validators });

/** How to reach an exhibitor: its postal address, its general addresses and its pages in social networks. */
@Component({
  selector: 'kiv-form-edit-vendor-lib-info-form-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    CdkTextareaAutosize,
    FormFieldModule,
    FormSegmentComponent,
    MatOption,
    MatSelect,
    ReactiveFormsModule,
    SegmentedFormComponent,
    TranslatedTextInputComponent,
  ],
  templateUrl: './info-form.component.html',
  styleUrl: './profile-form.scss',
})
export class InfoFormComponent extends SectionForm {
  private readonly profile = profileOf(this.data.vendorSource);
  protected readonly form = new FormGroup({
    address: text(this.profile.address),
    zipCode: text(this.profile.zipCode),
    city: new FormControl(this.profile.city, { nonNullable: true }),
    country: text(this.profile.country),
    email: text(this.profile.email, Validators.email),
    phone: text(this.profile.phone, Validators.pattern(phoneNumber)),
    website: text(this.profile.website, socialAddressValidator('website')),
    linkedin: text(this.profile.linkedin),
    facebook: text(this.profile.facebook),
    instagram: text(this.profile.instagram),
    youtube: text(this.profile.youtube),
    twitter: text(this.profile.twitter),
    xing: text(this.profile.xing),
  });
  protected readonly countries = countryChoices(inject(LocaleService).acceptLanguage());
  protected readonly socialNetworks = socialNetworks;
  protected readonly socials = socials;
  protected readonly invalidEmail = invalidEmail;

  protected changes(): VendorUpdate {
    return profileChanges(this.data.vendorSource, this.form.getRawValue());
  }
}
