/*
 * Shows the page of beta features and joins three text controls to its view model. The view
 * arrives as a signal; two controls start from its first value, the third is blank. The view model
 * is provided by the component, so each opened page has its own, with freshly read overrides.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, Validators } from '@angular/forms';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { forgetUndone } from '@core/forms/forget-undone';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { SlideToggleModule } from '@ui-kit/material/slide-toggle';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { BetaFeaturesViewModel } from './beta-features.view-model';
import { OverrideFieldComponent } from './override-field.component';

/** The address of the user's calendar, features that are being tested, and what testers can override on this device. */
@Component({
  selector: 'kiv-settings-lib-beta-features',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FormFieldModule, MatIcon, MatIconButton, OverrideFieldComponent, SlideToggleModule, TagComponent],
  providers: [BetaFeaturesViewModel],
  templateUrl: './beta-features.component.html',
  styleUrl: '../settings-page.scss',
})
export class BetaFeaturesComponent {
  protected readonly viewModel = inject(BetaFeaturesViewModel);
  /**
   * Has to stand above the controls: fields are initialised in order, and theirs call `view()` at
   * once. `requireSync` throws if the view has no value on subscription.
   */
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });

  protected readonly backend = new FormControl(this.view().backend, {
    nonNullable: true,
    validators: Validators.pattern(/^\s*(prod|qa|https?:\/\/\S+)?\s*$/),
  });
  protected readonly whitelabel = new FormControl(this.view().agencyId, { nonNullable: true });
  protected readonly link = new FormControl('', { nonNullable: true });

  constructor() {
    forgetUndone(this.backend, this.whitelabel, this.link);
  }
}
