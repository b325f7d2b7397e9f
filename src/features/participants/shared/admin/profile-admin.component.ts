/*
 * Shows the admin controls for the person named by its input, and leaves the work to a view model
 * that each instance provides for itself. The person's id flows from the input into the view
 * model's params, and the resulting view comes back as a signal for the template.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { MatOption, MatSelect } from '@angular/material/select';
import type { OrgProfileId } from '@core/ids/org-ids';
import type { FormLinkType } from '@repositories/org-profile/form-link.api';
import { CardTitleComponent } from '@ui-kit/layout/card-title.component';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { SlideToggleModule } from '@ui-kit/material/slide-toggle';
import { ProfileAdminViewModel } from './profile-admin.view-model';

/**
 * The `Record` type makes the build fail when a link type has no label.
 */
const linkLabels: Readonly<Record<FormLinkType, string>> = {
  SPEAKER: $localize`:@@profile_admin_lib.copy_link.speaker:Copy speaker link`,
  EDIT_VENDOR: $localize`:@@profile_admin_lib.copy_link.edit_vendor:Copy link to edit the exhibitor in a form`,
  EDIT_VENDOR_WYSIWYG: $localize`:@@profile_admin_lib.copy_link.edit_vendor_wysiwyg:Copy link to edit the exhibitor as visitors see it`,
};

/** What organisers do with a person, on the person's own page. */
@Component({
  selector: 'kiv-profile-admin-lib-button-view',
  imports: [CardTitleComponent, FormFieldModule, MatButton, MatIcon, MatOption, MatSelect, SlideToggleModule],
  providers: [ProfileAdminViewModel],
  templateUrl: './profile-admin.component.html',
  styleUrl: './profile-admin.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProfileAdminComponent {
  readonly orgProfileId = input.required<OrgProfileId>();

  protected readonly viewModel = inject(ProfileAdminViewModel);
  /**
   * Undefined until the view model emits for the first time, so the template has to cope without a
   * view.
   */
  protected readonly view = toSignal(this.viewModel.view);
  protected readonly linkLabels = linkLabels;

  constructor() {
    // Hands over a function instead of a value, because a required input has no value yet while
    // the constructor runs, and reading it then would throw.
    this.viewModel.params.bind(() => ({ orgProfileId: this.orgProfileId() }));
  }
}
