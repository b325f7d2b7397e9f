import { Injectable } from '@angular/core';
import type { OrgVendorId } from '@core/ids/org-ids';
import { EMPTY, type Observable } from 'rxjs';

/** Asks what an exhibitor may change in the sessions that it hosts, and sends it the link to their form. */
@Injectable({ providedIn: 'root' })
export class LectureFormEmailDialogService {
  /** The dialog's result is whether the e-mail was sent. */
  send(_orgVendorId: OrgVendorId): { afterClosed(): Observable<boolean | undefined> } {
    return { afterClosed: () => EMPTY };
  }
}
