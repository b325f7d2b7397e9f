import { inject, Injectable } from '@angular/core';
import { MatDialog } from '@angular/material/dialog';
import type { OrgEventId } from '@core/ids/org-ids';
import type { SpeakerRatingDialog } from '@navigation/hyperlinks/speaker-rating-dialog';
import { MenuService } from '@navigation/menu/menu.service';
import { ProgramLibRouteService } from '@navigation/screens/program-lib-route.service';
import { filter, skipWhile, takeUntil } from 'rxjs';
import { SpeakerRatingDialogComponent } from './speaker-rating-dialog.component';

@Injectable({ providedIn: 'root' })
export class SpeakerRatingDialogService implements SpeakerRatingDialog {
  private readonly dialogs = inject(MatDialog);
  private readonly menu = inject(MenuService);
  private readonly program = inject(ProgramLibRouteService);

  /** Opens the dialog over the page of the session. It closes when the user leaves the sessions' pages. */
  open(orgEventId: OrgEventId): void {
    const dialog = this.dialogs.open(SpeakerRatingDialogComponent, {
      data: orgEventId,
      width: '480px',
      maxWidth: 'calc(100vw - 32px)',
      autoFocus: 'dialog', // no star looks chosen already
      closeOnNavigation: false,
    });
    void this.program.gotoDetail(orgEventId);
    this.menu.orgEventId
      .pipe(
        skipWhile((shown) => shown !== orgEventId),
        filter((shown) => !shown),
        takeUntil(dialog.afterClosed()),
      )
      .subscribe(() => dialog.close());
  }
}
