import { inject, Injectable } from '@angular/core';
import { ACCESS_DIALOG } from '../signin/access-dialog';

/** Lets users join one more event. */
@Injectable({ providedIn: 'root' })
export class LoginCodeLibRouteService {
  private readonly dialog = inject(ACCESS_DIALOG);

  /** Asks for a join code. One that is given is searched for at once. */
  async gotoAddCode(conferenceCode?: string): Promise<void> {
    await this.dialog.open({ conferenceCode });
  }
}
