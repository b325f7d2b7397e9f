import { createGlobalPositionStrategy, createOverlayRef } from '@angular/cdk/overlay';
import { ComponentPortal } from '@angular/cdk/portal';
import { inject, Injectable, Injector, inputBinding, outputBinding } from '@angular/core';
import { SECOND } from '@core/time/time-units';
import { IconRegistryService } from '@ui-kit/icons/icon-registry.service';
import { finalize, isObservable, lastValueFrom, type Observable, of, switchMap, takeWhile } from 'rxjs';
import { checkInIcons } from './check-in-icons';
import { CheckInPopupComponent } from './check-in-popup.component';
import { checkingIn, type CheckInResult } from './check-in-result';

/** After this time, whoever waits at the door is told that the code was read. */
const LONG_WAIT = 2 * SECOND;

/** Shows how a check-in ended, over a screen that stays usable. */
@Injectable({ providedIn: 'root' })
export class CheckInPopupService {
  private readonly injector = inject(Injector);
  private close?: (isForced: boolean) => void;
  private newest?: object;

  constructor() {
    inject(IconRegistryService).registerAllIconUrls(Object.entries(checkInIcons));
  }

  /**
   * Of several people, the last one to come counts: their result shows as soon as it is there, and gives way to a later one. The person before
   * goes at once, or no longer shows if it comes later. Resolves when the popup has closed: with true if the user lets the person in all the same.
   */
  open(coming: CheckInResult | Observable<CheckInResult>, chosenName?: string): Promise<boolean> {
    this.close?.(false);
    const newest = (this.newest = {});
    const waiting = setTimeout(() => newest === this.newest && void this.show(checkingIn(chosenName)), LONG_WAIT);
    const decisions = (isObservable(coming) ? coming : of(coming)).pipe(
      finalize(() => clearTimeout(waiting)),
      takeWhile(() => newest === this.newest),
      switchMap((result) => {
        clearTimeout(waiting);
        this.close?.(false);
        return this.show(result);
      }),
    );
    return lastValueFrom(decisions, { defaultValue: false });
  }

  private show(result: CheckInResult): Promise<boolean> {
    const overlay = createOverlayRef(this.injector, {
      positionStrategy: createGlobalPositionStrategy(this.injector).centerHorizontally().bottom('max(15vh, 100px)'),
      width: '90vw',
      maxWidth: 400,
      disposeOnNavigation: true,
    });
    const panel = overlay.overlayElement;
    const focused = document.activeElement as HTMLElement | null;
    return new Promise((resolve) => {
      const close = async (isForced: boolean) => {
        if (this.close === close) this.close = undefined;
        if (panel.contains(document.activeElement)) focused?.focus({ preventScroll: true });
        panel.inert = true;
        await leave(panel);
        resolve(isForced);
        overlay.dispose();
      };
      this.close = close;
      overlay.detachments().subscribe(() => resolve(false));
      overlay.attach(
        new ComponentPortal(CheckInPopupComponent, null, null, null, [
          inputBinding('result', () => result),
          outputBinding<boolean>('closed', close),
        ]),
      );
    });
  }
}

async function leave(panel: HTMLElement): Promise<void> {
  if (!panel.animate) return;
  const away = matchMedia('(prefers-reduced-motion)').matches ? { opacity: 0 } : { translate: '-100vw' };
  await panel.animate(away, { duration: 300, easing: 'ease-in-out', fill: 'forwards' }).finished;
}
