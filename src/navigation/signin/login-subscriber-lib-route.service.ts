import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import type { Hyperlink } from '@core/hyperlinks/hyperlink.api';

/** Lets users into events that keep their content for subscribers or ticket holders. */
@Injectable({ providedIn: 'root' })
export class LoginSubscriberLibRouteService {
  private readonly router = inject(Router);

  /** Asks for the e-mail address of the ticket or subscription. `hyperlink` is opened after the login. */
  async gotoSubscriberEmail(orgId: string, { token }: Hyperlink): Promise<void> {
    await this.router.navigate(['/ngx-signin/subscriber', orgId, token]);
  }
}
