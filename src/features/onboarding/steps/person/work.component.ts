/*
 * Asks for job, company, city, country and website in one form, though the answers keep them in
 * two places: the website belongs to the links, the rest to the work. The two are merged when the
 * form is filled and split again on Next. The website is thus the same value that the step for
 * social links edits, and a change in either step has to leave the other networks as they are.
 */
import { ChangeDetectionStrategy, Component, inject, input, type OnInit, output } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { MatOption, MatSelect } from '@angular/material/select';
import { socialAddressValidator } from '@core/links/social-link';
import { SocialLinkDirective } from '@core/links/social-link.directive';
import { LocaleService } from '@core/locale/locale.service';
import { countryChoices } from '@core/values/country-choices';
import { FormFieldModule } from '@ui-kit/material/form-field';
import type { Answers, StepEvent, StepView } from '../../flow/onboard-step';
import { StepFrameComponent } from '../../frame/step-frame.component';

/**
 * A function, as each field needs a control of its own; a shared one would give them all the same
 * text.
 */
const text = () => new FormControl('', { nonNullable: true });

@Component({
  selector: 'kiv-onboard-lib-step-work',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FormFieldModule, MatOption, MatSelect, ReactiveFormsModule, SocialLinkDirective, StepFrameComponent],
  template: `
    <kiv-onboard-lib-step-frame [view]="view()" (action)="action.emit($event)" (next)="submit()">
      <h1 i18n="@@onboard_lib.step_work.title">What do you do?</h1>
      <p i18n="@@onboard_lib.step_work.text">
        Others see at a glance what you could talk about. What you change here changes in all your events.
      </p>
      <ng-container [formGroup]="form">
        <mat-form-field>
          <mat-label i18n="@@onboard_lib.step_work.job_title">Job title</mat-label>
          <input matInput formControlName="jobTitle" autocomplete="organization-title" />
        </mat-form-field>
        <mat-form-field>
          <mat-label i18n="@@onboard_lib.step_work.company">Company or organisation</mat-label>
          <input matInput formControlName="companyName" autocomplete="organization" />
        </mat-form-field>
        <mat-form-field>
          <mat-label i18n="@@onboard_lib.step_work.location">City</mat-label>
          <input matInput formControlName="location" autocomplete="address-level2" />
        </mat-form-field>
        <mat-form-field>
          <mat-label i18n="@@settings_lib.work.country">Country</mat-label>
          <mat-select formControlName="country">
            <mat-option [value]="null">–</mat-option>
            @for (country of countries; track country.value) {
              <mat-option [value]="country.value">{{ country.label }}</mat-option>
            }
          </mat-select>
        </mat-form-field>
        <mat-form-field>
          <mat-label i18n="@@settings_lib.work.website">Website</mat-label>
          <input
            matInput
            inputmode="url"
            autocapitalize="off"
            autocomplete="url"
            spellcheck="false"
            kivProfileLibCanonicalSocialUrl="website"
            formControlName="website"
          />
          <mat-error i18n="@@onboard_lib.step_social.invalid_website">Not a valid web address</mat-error>
        </mat-form-field>
      </ng-container>
    </kiv-onboard-lib-step-frame>
  `,
})
export class OnboardStepWorkComponent implements OnInit {
  readonly view = input.required<StepView<'WORK'>>();
  readonly action = output<StepEvent>();

  /**
   * Worked out once, when the step is created, for the language that holds then.
   */
  protected readonly countries = countryChoices(inject(LocaleService).acceptLanguage());
  protected readonly form = new FormGroup({
    jobTitle: text(),
    companyName: text(),
    location: text(),
    country: new FormControl<Answers['work']['country']>(null),
    website: new FormControl('', { nonNullable: true, validators: socialAddressValidator('website') }),
  });

  ngOnInit(): void {
    const { work, links } = this.view().answers;
    // setValue wants exactly the five keys of the form, so the work answers must hold the other
    // four and nothing else. The website is added from the links.
    this.form.setValue({ ...work, website: links.website });
  }

  protected submit(): void {
    const { jobTitle, companyName, location, country, website } = this.form.getRawValue();
    // The three free texts are trimmed, so a field with nothing but blanks is sent as empty. The
    // country is a chosen value and stays as it is.
    const work = { jobTitle: jobTitle.trim(), companyName: companyName.trim(), location: location.trim(), country };
    // The spread keeps the links to the other networks, and the website has to come after it to
    // replace the old one. Validity is not checked, so a website marked as wrong does not hold the
    // user back.
    this.action.emit({ type: 'SUBMIT', answers: { work, links: { ...this.view().answers.links, website } } });
  }
}
