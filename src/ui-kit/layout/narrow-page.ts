import { BreakpointObserver } from '@angular/cdk/layout';
import { inject } from '@angular/core';
import { map, type Observable } from 'rxjs';

/** Whether there is no room for a list beside its items, so that it comes first and they open in its place. */
export function isPageNarrow(): Observable<boolean> {
  return inject(BreakpointObserver)
    .observe('(width < 1014px)')
    .pipe(map(({ matches }) => matches));
}
