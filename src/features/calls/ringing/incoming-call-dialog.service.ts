import { inject, Injectable } from '@angular/core';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { from, Observable, switchMap } from 'rxjs';
import { CALL_KIND_ID, IncomingCallComponent } from './incoming-call.component';
import type { IncomingCallParams } from './incoming-call.view-model';

@Injectable({ providedIn: 'root' })
export class IncomingCallDialogService {
  private readonly dialogs = inject(DialogService);

  /** Shows the call and makes a sound until the subscription ends. */
  ring(phoneId: string): Observable<never> {
    // Beside a video that fills the screen nothing can be pressed.
    const leaving = document.fullscreenElement ? document.exitFullscreen().catch(() => undefined) : Promise.resolve();
    return from(leaving).pipe(switchMap(() => this.open(phoneId)));
  }

  private open(phoneId: string): Observable<never> {
    return new Observable(() => {
      const dialog = this.dialogs.open(IncomingCallComponent, {
        data: { phoneId } satisfies IncomingCallParams,
        role: 'alertdialog',
        ariaDescribedBy: CALL_KIND_ID,
        size: 'small',
        closeOnNavigation: false,
      });
      this.dialogs.onLeave(dialog, () => undefined); // it has to be answered
      return () => dialog.close();
    });
  }
}
