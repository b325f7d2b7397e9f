import { inject, Injectable } from '@angular/core';
import { Hyperlink } from '../hyperlinks/hyperlink.api';
import { ReloadService } from './reload.service';

@Injectable({ providedIn: 'root' })
export class LoginActionRedirectService {
  private readonly reload = inject(ReloadService);

  /** Starts the app anew with the session as it is now, and opens the link then. */
  redirectAfterLogin(hyperlink?: Hyperlink): void {
    if (hyperlink) this.reload.load(`${this.reload.baseUrl}#/action/${hyperlink.token}`);
    else this.reload.loadRoot();
  }
}
