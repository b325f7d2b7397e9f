import { inject, Injectable } from '@angular/core';
import { entranceTo, type Hyperlink } from '../hyperlinks/hyperlink.api';
import { ReloadService } from './reload.service';
import { WantedPlaceService } from './wanted-place.service';

@Injectable({ providedIn: 'root' })
export class LoginActionRedirectService {
  private readonly reload = inject(ReloadService);
  private readonly wanted = inject(WantedPlaceService);

  /**
   * Reloads the app with the current session, and then opens the link, or else the place that the user had asked for. If the link only leads
   * into the event of that place, the event opens it, after its questions.
   */
  redirectAfterLogin(hyperlink?: Hyperlink): void {
    const { baseUrl } = this.reload;
    const isKept = hyperlink && this.wanted.isIn(entranceTo(hyperlink.action));
    const wanted = isKept ? undefined : this.wanted.take();
    const place = hyperlink ? `/action/${hyperlink.token}` : wanted;
    this.reload.replace(place ? `${baseUrl}#${place}` : baseUrl);
  }
}
