import { inject, Injectable } from '@angular/core';
import type { Hyperlink } from '@core/hyperlinks/hyperlink.api';
import { ScreenService } from '../screens/screen.service';

/** Lets users into events that keep their content for subscribers or ticket holders. */
@Injectable({ providedIn: 'root' })
export class LoginSubscriberLibRouteService {
  private readonly screens = inject(ScreenService);

  /** Asks for the e-mail address of the ticket or subscription. `hyperlink` is opened after the login. */
  gotoSubscriberEmail(orgId: string, { token }: Hyperlink): Promise<void> {
    return this.screens.goTo('ngx-signin.subscriber/:orgId/:hyperlink', { orgId, hyperlink: token });
  }
}
