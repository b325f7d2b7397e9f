/*
 * Offers the controls for one part of an exhibitor's contact data, chosen by `part`. The form
 * group belongs to the parent and is shared with the template, so entries land directly in the
 * parent's form and no output is needed. The class adds only lookup data: countries, networks and
 * an error text.
 */
import { CdkTextareaAutosize } from '@angular/cdk/text-field';
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { type FormGroup, ReactiveFormsModule } from '@angular/forms';
import { MatOption, MatSelect } from '@angular/material/select';
import { SocialLinkDirective } from '@core/links/social-link.directive';
import type { Locale } from '@core/locale/locale.api';
import { LocaleService } from '@core/locale/locale.service';
import { countryChoices } from '@core/values/country-choices';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { TranslatedTextInputComponent } from '@ui-kit/translated-text/translated-text-inputs';
import { invalidEmail } from './contact-texts';
import { socialNetworks } from './profile-fields';

/**
 * The name is what users read, while the key is the field name in the data: `twitter` is shown as
 * "X". The approval note takes its labels from here too, so a changed name shows in both places.
 * The type requires an entry for each network.
 */
export const socials: Readonly<Record<(typeof socialNetworks)[number], { readonly name: string; readonly example: string }>> = {
  linkedin: { name: 'LinkedIn', example: 'https://www.linkedin.com/company/…' },
  facebook: { name: 'Facebook', example: 'https://www.facebook.com/…' },
  instagram: { name: 'Instagram', example: 'https://www.instagram.com/…' },
  youtube: { name: 'YouTube', example: 'https://www.youtube.com/@…' },
  twitter: { name: 'X', example: 'https://x.com/…' },
  xing: { name: 'XING', example: 'https://www.xing.com/pages/…' },
};

/** One of the three parts of the `contactFields`, for a segment of a long form. */
@Component({
  selector: 'mv-vendor-contact-fields',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    CdkTextareaAutosize,
    FormFieldModule,
    MatOption,
    MatSelect,
    ReactiveFormsModule,
    SocialLinkDirective,
    TranslatedTextInputComponent,
  ],
  templateUrl: './contact-fields.component.html',
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--mv-4);
    }

    .columns {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(min(220px, 100%), 1fr));
      gap: var(--mv-4);
      align-items: start;
    }
  `,
})
export class ContactFieldsComponent {
  /** Has the `contactFields`. */
  readonly form = input.required<FormGroup>();
  readonly part = input.required<'ADDRESS' | 'CONTACT' | 'NETWORKS'>();
  /** Those of the event, the main one first. */
  readonly locales = input.required<readonly Locale[]>();

  /**
   * Computed once, when the component is created, in the language accepted at that moment.
   */
  protected readonly countries = countryChoices(inject(LocaleService).acceptLanguage());
  /**
   * Templates reach only members of the class, so the imported constants are repeated as fields.
   */
  protected readonly socialNetworks = socialNetworks;
  protected readonly socials = socials;
  protected readonly invalidEmail = invalidEmail;
}
