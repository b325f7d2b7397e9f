import { Injectable } from '@angular/core';
import type { OrgCatalogId } from '@core/ids/org-ids';
import { BehaviorSubject, distinctUntilChanged, map, type Observable } from 'rxjs';

/** The catalogues whose products an organiser looks at in each event. The choice stays until the app is loaded anew. */
@Injectable({ providedIn: 'root' })
export class ChosenCatalogsService {
  private readonly chosen = new BehaviorSubject<ReadonlyMap<string, readonly OrgCatalogId[]>>(new Map());

  /** Undefined before the first choice. */
  of(orgId: string): Observable<readonly OrgCatalogId[] | undefined> {
    return this.chosen.pipe(
      map((chosen) => chosen.get(orgId)),
      distinctUntilChanged(),
    );
  }

  choose(orgId: string, catalogs: readonly OrgCatalogId[]): void {
    this.chosen.next(new Map([...this.chosen.value, [orgId, catalogs]]));
  }
}
