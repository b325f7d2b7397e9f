import { inject, Injectable } from '@angular/core';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { ReloadService } from '@core/session/reload.service';
import { WantedPlaceService } from '@core/session/wanted-place.service';

/** Leads visitors whom their event no longer lets in to the ways in, which say why. */
@Injectable({ providedIn: 'root' })
export class ClosedVisitService {
  private readonly session = inject(AuthPersistenceService);
  private readonly wanted = inject(WantedPlaceService);
  private readonly reload = inject(ReloadService);

  /** `place` is what they saw, as the part of the URL after "#". Another tab may have ended the session already, which was that of `jwt`. */
  leave(place: string, jwt = this.session.getAuth()): void {
    this.wanted.rememberClosed(place, jwt);
    this.session.endVisit();
    this.reload.load(`${this.reload.baseUrl}#/ngx-signin/ticket/menu`);
  }
}
