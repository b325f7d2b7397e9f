import type { EntityModel } from '@core/store/model';
import { StatusArray } from '@core/store/status-array';
import { map, type Observable, switchMap } from 'rxjs';

/** The models of ids in the user's filofax, without deleted or inaccessible ones. */
export function ownModels<M extends EntityModel>(
  ids: Observable<StatusArray<string>>,
  models: (ids: readonly string[]) => Observable<readonly (M | undefined)[]>,
): Observable<StatusArray<M>> {
  return ids.pipe(
    switchMap((own) =>
      models(own.array).pipe(
        map((models) => {
          const found = models.filter((it) => !!it);
          const normal = found.filter((it) => it.isNormal());
          if (own.isLoading) return new StatusArray(normal, own.status);
          if (found.length < models.length) return new StatusArray(normal, 'PARTIAL');
          return new StatusArray(normal, found.some((it) => it.isSpecialNetwork()) ? 'ERROR' : own.status);
        }),
      ),
    ),
  );
}
