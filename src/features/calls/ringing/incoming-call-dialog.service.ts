import { inject, Injectable } from '@angular/core';
import { MatDialog } from '@angular/material/dialog';
import { Observable } from 'rxjs';
import { IncomingCallComponent } from './incoming-call.component';
import type { IncomingCallParams } from './incoming-call.view-model';

@Injectable({ providedIn: 'root' })
export class IncomingCallDialogService {
  private readonly dialogs = inject(MatDialog);

  /** Shows the call and makes a sound until the subscription ends. */
  ring(phoneId: string): Observable<never> {
    return new Observable(() => {
      const dialog = this.dialogs.open<IncomingCallComponent, IncomingCallParams>(IncomingCallComponent, {
        data: { phoneId },
        role: 'alertdialog',
        width: '320px',
        disableClose: true,
        closeOnNavigation: false,
        autoFocus: 'dialog', // somebody who is typing must not accept by accident
      });
      return () => dialog.close();
    });
  }
}
