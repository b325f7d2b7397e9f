import { BreakpointObserver } from '@angular/cdk/layout';
import { inject } from '@angular/core';
import { map, type Observable } from 'rxjs';

/** The same windows as those of the mixins in `styles/_low-window.scss`. */
const queries = { low: '(height <= 25em)', lowest: '(height <= 350px)' };

/** For what has another place in a low window. If it only looks different there, use the mixins. */
export function isWindowLow(kind: keyof typeof queries): Observable<boolean> {
  return inject(BreakpointObserver)
    .observe(queries[kind])
    .pipe(map(({ matches }) => matches));
}
