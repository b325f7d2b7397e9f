import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent } from 'rxjs';
import { AuthPersistenceService } from '../session/auth-persistence.service';

/** CALL: a running one. KEPT: what stays in the tab until the user sends it, such as a draft. SENDING: what the backend does not have yet. */
type Kind = 'TYPED' | 'CALL' | 'KEPT' | 'SENDING';

/**
 * The list of all that would be lost with this page. Whoever knows of something adds a function that tells whether there is any, and only looks.
 * While there is, the browser asks before it closes the page.
 */
@Injectable({ providedIn: 'root' })
export class Unfinished {
  private readonly session = inject(AuthPersistenceService);
  private readonly list: (readonly [Kind, () => boolean])[] = [];

  constructor() {
    fromEvent(window, 'beforeunload')
      .pipe(takeUntilDestroyed())
      .subscribe((leaving) => this.isAny() && leaving.preventDefault());
  }

  add(kind: Kind, isAny: () => boolean): void {
    this.list.push([kind, isAny]);
  }

  /** Of that kind, or of any. Nothing counts once the user has agreed to leave the page, or has logged out. */
  isAny(kind?: Kind): boolean {
    const { isFrozen, isLoggedOut } = this.session;
    return !isFrozen && !isLoggedOut && this.list.some(([it, isAny]) => (!kind || it === kind) && isAny());
  }
}
