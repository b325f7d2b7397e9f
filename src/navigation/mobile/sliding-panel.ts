import { Dialog, type DialogRef } from '@angular/cdk/dialog';
import { createGlobalPositionStrategy, createNoopScrollStrategy } from '@angular/cdk/overlay';
import type { Injector, TemplateRef } from '@angular/core';
import { filter, merge, type Observable, skip, Subject, takeUntil, tap } from 'rxjs';
import { MenuFacade } from '../menu/menu.facade';

/** A template that slides in at the left edge of the page, and keeps the focus until it has slid out again. */
export class SlidingPanel {
  private readonly dialog: DialogRef;
  private readonly closing = new Subject<void>();

  /** Emits when the panel should close: on a tap outside, Escape, a screen change, or when its content has closed the dialog. */
  readonly dismissed: Observable<unknown>;

  constructor(injector: Injector, template: TemplateRef<unknown>, ariaLabel: string) {
    this.dialog = injector.get(Dialog).open(template, {
      ariaLabel,
      positionStrategy: createGlobalPositionStrategy(injector).left(),
      height: '100%',
      autoFocus: 'dialog', // focusing a field would open the keyboard
      backdropClass: 'cdk-overlay-dark-backdrop',
      scrollStrategy: createNoopScrollStrategy(),
      disableClose: true,
      closeOnNavigation: false,
    });
    this.dismissed = merge(
      this.dialog.closed,
      this.dialog.backdropClick,
      this.dialog.keydownEvents.pipe(
        filter(({ key }) => key === 'Escape'),
        tap((event) => event.preventDefault()),
      ),
      injector.get(MenuFacade).routeInstance.pipe(skip(1)),
    ).pipe(takeUntil(this.closing));
    void this.slide('in');
  }

  async close(): Promise<void> {
    this.closing.next();
    if (!this.dialog.overlayRef.hasAttached()) return;
    this.dialog.overlayRef.overlayElement.inert = true; // so that a new screen can take the focus
    this.dialog.overlayRef.detachBackdrop();
    await this.slide('out');
    this.dialog.close();
  }

  private async slide(way: 'in' | 'out'): Promise<unknown> {
    const panel = this.dialog.overlayRef.overlayElement;
    if (!panel.animate) return;
    const away = matchMedia('(prefers-reduced-motion)').matches ? { opacity: 0 } : { translate: '-100vw' };
    const token = (name: string) => getComputedStyle(panel).getPropertyValue(name);
    const animation =
      way === 'in'
        ? panel.animate({ ...away, offset: 0 }, { duration: 320, easing: token('--mv-ease') })
        : panel.animate(away, { duration: 200, easing: token('--mv-ease-out'), fill: 'forwards' });
    return animation.finished;
  }
}
