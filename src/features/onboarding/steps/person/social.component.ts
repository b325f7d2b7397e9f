/*
 * Collects the addresses of the user's pages, one control per network. The list of networks drives
 * the template, which looks up the control of each entry by its network name, so the list and the
 * form must name the same keys. The form is filled from the answers once, and Next sends all six
 * values back together.
 */
import { ChangeDetectionStrategy, Component, input, type OnInit, output } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { MatIcon } from '@angular/material/icon';
import { socialAddressValidator } from '@core/links/social-link';
import { SocialLinkDirective } from '@core/links/social-link.directive';
import { FormFieldModule } from '@ui-kit/material/form-field';
import type { Links, StepEvent, StepView } from '../../flow/onboard-step';
import { StepFrameComponent } from '../../frame/step-frame.component';

/**
 * The order here is the order of the fields on the page. An entry without a control of the same
 * name in the form would make the template fail, and a control without an entry would stay
 * invisible while its value is still submitted.
 */
const networks: readonly { readonly network: keyof Links; readonly label: string; readonly icon: string }[] = [
  { network: 'website', label: $localize`:@@onboard_lib.step_social.website:Website`, icon: 'kiv-globe' },
  { network: 'facebook', label: 'Facebook', icon: 'kiv-facebook' },
  { network: 'linkedin', label: 'LinkedIn', icon: 'kiv-linkedin' },
  { network: 'twitter', label: 'X', icon: 'kiv-x' },
  { network: 'xing', label: 'XING', icon: 'kiv-xing' },
  { network: 'instagram', label: 'Instagram', icon: 'kiv-instagram' },
];

/**
 * Makes a new control on each call, with the validator of its own network. As it is nonNullable, a
 * reset brings back the initial string and not null, which keeps the values plain strings.
 */
const link = (network: keyof Links) => new FormControl('', { nonNullable: true, validators: socialAddressValidator(network) });

/** Links to the user's pages. Those that are no such link are marked, but keep nobody from going on. */
@Component({
  selector: 'kiv-onboard-lib-step-social',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FormFieldModule, MatIcon, ReactiveFormsModule, SocialLinkDirective, StepFrameComponent],
  template: `
    <kiv-onboard-lib-step-frame [view]="view()" (action)="action.emit($event)" (next)="submit()">
      <h1>{{ view().step.form.title }}</h1>
      <p i18n="@@onboard_lib.step_social.text">Let people stay in touch after the event. Your name in a network is enough.</p>
      <ng-container [formGroup]="form">
        @for (item of networks; track item.network) {
          <mat-form-field>
            <mat-label>{{ item.label }}</mat-label>
            <mat-icon matPrefix [svgIcon]="item.icon" />
            <input
              matInput
              inputmode="url"
              autocapitalize="off"
              autocomplete="off"
              spellcheck="false"
              [kivProfileLibCanonicalSocialUrl]="item.network"
              [formControlName]="item.network"
            />
            <mat-error>
              @if (item.network === 'website') {
                <ng-container i18n="@@onboard_lib.step_social.invalid_website">Not a valid web address</ng-container>
              } @else {
                <ng-container i18n="@@onboard_lib.step_social.invalid">This is not a profile on {{ item.label }}</ng-container>
              }
            </mat-error>
          </mat-form-field>
        }
      </ng-container>
    </kiv-onboard-lib-step-frame>
  `,
})
export class OnboardStepSocialComponent implements OnInit {
  readonly view = input.required<StepView<'OnboardFormSocial'>>();
  readonly action = output<StepEvent>();

  /**
   * Templates see just the members of the class, so the constant is repeated here.
   */
  protected readonly networks = networks;
  protected readonly form = new FormGroup({
    website: link('website'),
    facebook: link('facebook'),
    linkedin: link('linkedin'),
    twitter: link('twitter'),
    xing: link('xing'),
    instagram: link('instagram'),
  });

  ngOnInit(): void {
    // setValue is strict: it throws if the links lack one of the six keys or have another one. A
    // new network therefore has to be added to the answers, the form and the list together.
    this.form.setValue(this.view().answers.links);
  }

  protected submit(): void {
    // Validity is not looked at, so an address that is marked as wrong is part of the answer too.
    this.action.emit({ type: 'SUBMIT', answers: { links: this.form.getRawValue() } });
  }
}
