import { OverlayKeyboardDispatcher, type OverlayRef } from '@angular/cdk/overlay';
import { inject, Injectable } from '@angular/core';
import { BackService, isBack } from '@core/leaving/back.service';
import { BehaviorSubject } from 'rxjs';

/**
 * Counts the overlays that take the Escape key, from when this service is created, so that Back can close them. What only shows while the
 * pointer is over something does not keep the user on the screen: Back goes past it.
 */
@Injectable({ providedIn: 'root' })
export class OpenOverlays {
  /** All of them, from the lowest to the top one. */
  readonly attached = new BehaviorSubject<readonly OverlayRef[]>([]);

  constructor() {
    const [dispatcher, back] = [inject(OverlayKeyboardDispatcher), inject(BackService)];
    const isOpen = ({ _keydownEvents, overlayElement }: (typeof dispatcher)['_attachedOverlays'][number]) =>
      _keydownEvents.observed && !overlayElement?.matches('.mat-mdc-tooltip-panel, .mv-hovered');
    const canReceive = dispatcher['canReceiveEvent'].bind(dispatcher);
    dispatcher['canReceiveEvent'] = (overlay, event, stream) =>
      (isOpen(overlay) || !isBack(event as KeyboardEvent)) && canReceive(overlay, event, stream);
    for (const method of ['add', 'remove'] as const) {
      const change = dispatcher[method].bind(dispatcher);
      dispatcher[method] = (overlay) => {
        change(overlay);
        queueMicrotask(() => {
          back.overlaysChanged(dispatcher._attachedOverlays.filter(isOpen).length); // once it listens
          this.attached.next([...dispatcher._attachedOverlays]);
        });
      };
    }
  }
}
