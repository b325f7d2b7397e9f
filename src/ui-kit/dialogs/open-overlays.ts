import { OverlayKeyboardDispatcher } from '@angular/cdk/overlay';
import { inject, Injectable } from '@angular/core';
import { BackService } from '@core/leaving/back.service';

/** Counts the overlays that take the Escape key, from when this service is created, so that Back can close them. */
@Injectable({ providedIn: 'root' })
export class OpenOverlays {
  constructor() {
    const [dispatcher, back] = [inject(OverlayKeyboardDispatcher), inject(BackService)];
    const isOpen = ({ _keydownEvents, overlayElement }: (typeof dispatcher)['_attachedOverlays'][number]) =>
      _keydownEvents.observed && !overlayElement?.classList.contains('mat-mdc-tooltip-panel');
    for (const method of ['add', 'remove'] as const) {
      const change = dispatcher[method].bind(dispatcher);
      dispatcher[method] = (overlay) => {
        change(overlay);
        queueMicrotask(() => back.overlaysChanged(dispatcher._attachedOverlays.filter(isOpen).length)); // once it listens
      };
    }
  }
}
