import { inject, Injectable } from '@angular/core';
import type { OrgFormatId } from '@core/ids/org-ids';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import type { Observable } from 'rxjs';
import { ProposeSessionComponent } from './propose-session.component';

@Injectable({ providedIn: 'root' })
export class ProposeSessionService {
  private readonly dialogs = inject(DialogService);

  /** Opens the form for a new session. Emits whether one was proposed. */
  open(orgFormatId: OrgFormatId): Observable<boolean | undefined> {
    return this.dialogs
      .open<ProposeSessionComponent, boolean>(ProposeSessionComponent, {
        coversPhone: true,
        data: orgFormatId,
      })
      .afterClosed();
  }
}
