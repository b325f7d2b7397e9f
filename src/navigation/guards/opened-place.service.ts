import { inject, Injectable } from '@angular/core';
import { UIRouter } from '@uirouter/angular';
import { HYPERLINK_ACTION_STATE } from '../screens/home-lib-route.service';

/** What is open, or about to be: also behind a notice that has taken the place of the page. */
@Injectable({ providedIn: 'root' })
export class OpenedPlaceService {
  private readonly router = inject(UIRouter);

  get stateName(): string {
    return this.latest?.to().name ?? '';
  }

  /** The link that is being opened, as its token or its path. */
  get link(): string | undefined {
    return this.stateName === HYPERLINK_ACTION_STATE ? this.param('hyperlink') : undefined;
  }

  /** Where somebody else goes on after a logout: the link, or a screen that needs no login. It is the part of a URL after "#". */
  get forNextUser(): string | undefined {
    const { stateName } = this;
    if (/^ngx-shop\b/.test(stateName)) return this.router.urlService.url();
    if (!/^ngx-(?:home-lib-fullscreen|signin)/.test(stateName)) return undefined;
    const link = this.param('hyperlink');
    return link ? `/action/${link}` : this.param('address');
  }

  private get latest() {
    const { transition, successfulTransitions } = this.router.globals;
    return transition ?? successfulTransitions.peekTail();
  }

  private param(name: string): string | undefined {
    return this.latest?.params()[name] || undefined;
  }
}
