/*
 * Renders a toggle with two halves, one for scanning a code and one for showing one's own, and
 * turns a choice into a navigation. The mode is an input that the surrounding screen sets to say
 * which half it is; a choice does not change it, but leads to the other screen.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { ProfileConnectLibRouteService } from '@navigation/screens/profile-connect-lib-route.service';
import { ChooseByPressDirective } from '@ui-kit/controls/choose-by-press.directive';
import { ButtonToggleModule } from '@ui-kit/material/button-toggle';

export type CodeMode = 'scan' | 'present';

/** Leads from one of the two screens to the other. */
@Component({
  selector: 'kiv-profile-connect-lib-qr-code-view-select',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ButtonToggleModule, ChooseByPressDirective],
  template: `
    <mat-button-toggle-group
      mvChooseByPress
      aria-label="Show"
      i18n-aria-label="@@directory_lib.category"
      [value]="mode()"
      (change)="open($event.value)"
    >
      <mat-button-toggle value="scan" i18n="@@profile_connect_lib.qr_view_select.scan">Scan Mode</mat-button-toggle>
      <mat-button-toggle value="present" i18n="@@profile_connect_lib.qr_view_select.present">Your Code</mat-button-toggle>
    </mat-button-toggle-group>
  `,
})
export class CodeModeSwitchComponent {
  readonly mode = input<CodeMode>('scan');

  private readonly routes = inject(ProfileConnectLibRouteService);

  /**
   * The value comes from the two toggles of the template, so anything but 'scan' means 'present'.
   * The result of the navigation is deliberately dropped with void.
   */
  protected open(mode: CodeMode): void {
    void (mode === 'scan' ? this.routes.gotoProfileCodeScanner() : this.routes.gotoProfileCodePresent());
  }
}
