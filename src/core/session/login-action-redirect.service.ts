import { inject, Injectable } from '@angular/core';
import { Hyperlink } from '../hyperlinks/hyperlink.api';
import { ReloadService } from './reload.service';

@Injectable({ providedIn: 'root' })
export class LoginActionRedirectService {
  private readonly reload = inject(ReloadService);

  /** Reloads the app with the current session, and then opens the link. */
  redirectAfterLogin(hyperlink?: Hyperlink): void {
    const { baseUrl } = this.reload;
    this.reload.replace(hyperlink ? `${baseUrl}#/action/${hyperlink.token}` : baseUrl);
  }
}
