import { inject, Injectable } from '@angular/core';
import { inDoubt } from '@core/requests/doubts';
import type { Mutation } from '@core/store/mutation';
import { OrganizationService } from '@repositories/organization/organization.service';
import { defer, first, firstValueFrom, lastValueFrom, merge, type Observable, of, switchMap } from 'rxjs';
import { type PageMenu, tabJson } from './page-menu';

/**
 * Changes the tabs that list info pages. An update always sends all of them, so each change starts from what is stored when the one before it
 * has ended, or nobody knows how it will.
 */
@Injectable({ providedIn: 'root' })
export class PageMenuService {
  private readonly organizations = inject(OrganizationService);
  private last: Promise<unknown> = Promise.resolve();

  /** If `edit` returns the menu that it gets, there is nothing to save, except for a new `mapPage`: the page that is the event's map. */
  change(orgId: string, edit: (menu: PageMenu) => PageMenu, mapPage?: string): Observable<Mutation> {
    return defer(() => {
      const change = this.last.then(() => lastValueFrom(this.save(orgId, edit, mapPage)));
      this.last = firstValueFrom(merge(change, inDoubt())).catch(() => undefined);
      return change;
    });
  }

  private save(orgId: string, edit: (menu: PageMenu) => PageMenu, newMapPage?: string): Observable<Mutation> {
    return this.organizations.organizationSource(orgId, true).pipe(
      first((event) => !!event),
      switchMap((event): Observable<Mutation> => {
        if (!event!.isNormal()) return of({ status: 'ERROR' });
        const { menu, mapPage } = event!.pageMenuSource;
        const edited = edit(menu);
        if (edited === menu && (newMapPage ?? mapPage) === mapPage) return of({ status: 'SUCCESS', model: undefined });
        return this.organizations.update(orgId, { pageMenu: { menu: edited.map(tabJson), mapPage: newMapPage ?? mapPage } });
      }),
    );
  }
}
