import { Injectable } from '@angular/core';
import { defer, map, Observable } from 'rxjs';
import type { HelpCard } from './help-card-texts';

@Injectable({ providedIn: 'root' })
export class HelpContentService {
  /** The text of a help card. All texts are loaded with the first. */
  makeContent(key: HelpCard): Observable<string> {
    return defer(() => import('./help-card-texts')).pipe(map(({ helpCardTexts }) => helpCardTexts[key]));
  }
}
