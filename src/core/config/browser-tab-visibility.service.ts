import { Injectable } from '@angular/core';
import { distinctUntilChanged, fromEvent, map, type Observable, startWith } from 'rxjs';

/** Whether the user can see the page: not while another tab or another app is in front. */
@Injectable({ providedIn: 'root' })
export class BrowserTabVisibilityService {
  /** The current value and every change. */
  readonly isVisibleObs: Observable<boolean> = fromEvent(document, 'visibilitychange').pipe(
    startWith(undefined),
    map(() => this.isVisible),
    distinctUntilChanged(),
  );

  get isVisible(): boolean {
    return document.visibilityState !== 'hidden';
  }
}
