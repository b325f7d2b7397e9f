/*
 * Opens the rating dialog on top of the session's own page, so that the page is there once the
 * dialog closes.
 */
import { inject, Injectable } from '@angular/core';
import type { OrgEventId } from '@core/ids/org-ids';
import type { SpeakerRatingDialog } from '@navigation/hyperlinks/speaker-rating-dialog';
import { MenuService } from '@navigation/menu/menu.service';
import { ProgramLibRouteService } from '@navigation/screens/program-lib-route.service';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { firstValueFrom } from 'rxjs';
import { SpeakerRatingDialogComponent } from './speaker-rating-dialog.component';

@Injectable({ providedIn: 'root' })
export class SpeakerRatingDialogService implements SpeakerRatingDialog {
  private readonly dialogs = inject(DialogService);
  private readonly menu = inject(MenuService);
  private readonly program = inject(ProgramLibRouteService);

  /** Opens the page of the session, and then the dialog over it, unless the navigation ended on another screen. */
  async open(orgEventId: OrgEventId): Promise<void> {
    await this.program.gotoDetail(orgEventId);
    // Has to follow the awaited navigation, as it would otherwise compare with the screen the user
    // came from. If a guard or another click led elsewhere, the method ends silently without a
    // dialog.
    if ((await firstValueFrom(this.menu.orgEventId)) !== orgEventId) return;
    this.dialogs.open(SpeakerRatingDialogComponent, { data: orgEventId, size: 'small' });
  }
}
