import { isSameArray } from '@core/values/same-array';
import type { ConfigSelection } from '@repositories/organization/tag-select/config-selection';
import { combineLatest, distinctUntilChanged, map, type Observable, switchMap } from 'rxjs';
import { type TagButtonsView, type TagConfig, tagButtonsView } from './tag-buttons-view';

/** The buttons to narrow a search by the sub-marks or crafts that it offers. Those that are chosen stay, whatever is found. */
export function offeredButtons<Id, J>(
  offered: Observable<readonly Id[]>,
  chosen: Observable<ConfigSelection<Id, J>>,
  read: (ids: readonly Id[]) => Observable<readonly (TagConfig<Id> | undefined)[]>,
): Observable<TagButtonsView<Id, ConfigSelection<Id, J>>> {
  const selections = chosen.pipe(distinctUntilChanged());
  const configs = combineLatest([offered, selections]).pipe(
    map(([ids, selection]) => [...new Set([...ids, ...selection.usedIds()])]),
    distinctUntilChanged(isSameArray),
    switchMap(read),
  );
  return combineLatest([configs, selections]).pipe(map(([known, selection]) => tagButtonsView(known, selection)));
}
