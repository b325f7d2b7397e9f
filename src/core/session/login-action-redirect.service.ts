import { inject, Injectable } from '@angular/core';
import { Hyperlink } from '../hyperlinks/hyperlink.api';
import { ReloadService } from './reload.service';
import { WantedPlaceService } from './wanted-place.service';

@Injectable({ providedIn: 'root' })
export class LoginActionRedirectService {
  private readonly reload = inject(ReloadService);
  private readonly wanted = inject(WantedPlaceService);

  /** Reloads the app with the current session, and then opens the link, or else the place that the user had asked for. */
  redirectAfterLogin(hyperlink?: Hyperlink): void {
    const { baseUrl } = this.reload;
    const wanted = this.wanted.take();
    const place = hyperlink ? `/action/${hyperlink.token}` : wanted;
    this.reload.replace(place ? `${baseUrl}#${place}` : baseUrl);
  }
}
