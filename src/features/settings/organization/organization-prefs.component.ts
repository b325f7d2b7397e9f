/*
 * Lists the networks of the user by the groups of the view model and gives the buttons for leaving
 * their labels.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { NetworkLogoComponent } from '@navigation/header/network-logo.component';
import { FailureNoteDirective } from '@ui-kit/list-states/failure-note.directive';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { nameAndDates, OrganizationPrefsViewModel, type OwnNetwork } from './organization-prefs.view-model';

/** The events that the user belongs to. */
@Component({
  selector: 'kiv-settings-lib-organization-prefs',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FailureNoteDirective, MatButton, NetworkLogoComponent, TagComponent],
  providers: [OrganizationPrefsViewModel],
  templateUrl: './organization-prefs.component.html',
  styleUrls: ['../settings-page.scss', './organization-prefs.component.scss'],
})
export class OrganizationPrefsComponent {
  protected readonly viewModel = inject(OrganizationPrefsViewModel);
  /**
   * Without requireSync the signal is undefined until the view first emits, so the template has to
   * cope with that.
   */
  protected readonly view = toSignal(this.viewModel.view);

  /**
   * Contains the dates as well, so that the labels of two events with the same name can be told
   * apart, by screen readers, too.
   */
  protected leaveLabel(network: OwnNetwork): string {
    const name = nameAndDates(network);
    return $localize`:@@settings_lib.networks.leave.label:Leave ${name}:name:`;
  }
}
