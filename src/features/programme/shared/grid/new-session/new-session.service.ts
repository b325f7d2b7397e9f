import { inject, Injectable } from '@angular/core';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { from, type Observable, switchMap } from 'rxjs';
import type { NewSessionParams } from './new-session.view-model';

/** In pixels. */
const [width, usualHeight, gap] = [390, 720, 12];

@Injectable({ providedIn: 'root' })
export class NewSessionService {
  private readonly dialogs = inject(DialogService);

  /** Opens the form for a new session beside a part of the window. Emits when it has closed. */
  open(params: NewSessionParams, anchor: DOMRect): Observable<unknown> {
    return from(import('./new-session.component')).pipe(
      switchMap(({ NewSessionComponent }) =>
        this.dialogs
          .open(NewSessionComponent, {
            coversPhone: true,
            size: 'small',
            backdropClass: 'cdk-overlay-transparent-backdrop',
            position: placeBeside(anchor, innerWidth, innerHeight),
            data: params,
          })
          .afterClosed(),
      ),
    );
  }
}

/** At the right if there is space, else at the left. */
function placeBeside({ left, right, top }: DOMRect, windowWidth: number, windowHeight: number) {
  const atRight = right + gap;
  const x = atRight + width + gap <= windowWidth ? atRight : left - gap - width;
  const y = top + usualHeight + gap <= windowHeight ? { top: `${Math.max(gap, top)}px` } : { bottom: `${gap}px` };
  return { left: `${Math.max(gap, x)}px`, ...y };
}
