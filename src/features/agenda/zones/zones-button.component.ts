/*
 * Renders a text button with a globe icon; a click opens the dialog in which time zones are
 * ticked. It keeps no state and takes nothing back from the dialog, because the dialog hands each
 * tick to the shared zones service itself.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { ZonesDialogComponent } from './zones-dialog.component';

/** Opens the choice of the time zones that `mv-zone-times` shows. */
@Component({
  selector: 'mv-zones-button',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, MatIcon],
  template: `
    <button matButton type="button" (click)="open()">
      <mat-icon svgIcon="kiv-globe" />
      <ng-container i18n="@@agenda_lib.zones.title">Time zones</ng-container>
    </button>
  `,
})
export class ZonesButtonComponent {
  private readonly dialogs = inject(DialogService);

  protected open(): void {
    this.dialogs.open(ZonesDialogComponent, { size: 'small' });
  }
}
