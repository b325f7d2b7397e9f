import { inject, Injectable } from '@angular/core';
import { entranceTo, type Hyperlink } from '../hyperlinks/hyperlink.api';
import { AuthPersistenceService } from './auth-persistence.service';
import { OrgEditJwt } from './jwt';
import { ReloadService } from './reload.service';
import { WantedPlaceService } from './wanted-place.service';

@Injectable({ providedIn: 'root' })
export class LoginActionRedirectService {
  private readonly reload = inject(ReloadService);
  private readonly wanted = inject(WantedPlaceService);
  private readonly session = inject(AuthPersistenceService);

  /**
   * Reloads the app with the current session, and then opens the link, or else the place that the user had asked for. If the link only leads
   * into the event of that place, the event opens it, after its questions. The session of an edit link is no login, and shows only its form.
   */
  redirectAfterLogin(hyperlink?: Hyperlink): void {
    const { baseUrl } = this.reload;
    const isKept = this.session.getAuth() instanceof OrgEditJwt || (hyperlink && this.wanted.isIn(entranceTo(hyperlink.action)));
    const wanted = isKept ? undefined : this.wanted.take();
    const place = hyperlink ? `/action/${hyperlink.token}` : wanted;
    this.reload.replace(place ? `${baseUrl}#${place}` : baseUrl);
  }
}
