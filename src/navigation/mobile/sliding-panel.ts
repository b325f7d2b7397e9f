import { Dialog, type DialogConfig, type DialogRef } from '@angular/cdk/dialog';
import { createNoopScrollStrategy, type GlobalPositionStrategy } from '@angular/cdk/overlay';
import type { Injector, TemplateRef } from '@angular/core';
import { filter, merge, type Observable } from 'rxjs';

export interface SlidingPanelConfig extends Pick<
  DialogConfig,
  'ariaLabel' | 'height' | 'panelClass' | 'templateContext' | 'viewContainerRef'
> {
  /** Without it the panel is there at once. */
  readonly from?: 'left' | 'right';
  /** In the middle, unless given. */
  readonly positionStrategy?: GlobalPositionStrategy;
}

/** A template that slides in over the page, and keeps the focus until it has slid out again. */
export class SlidingPanel {
  private readonly dialog: DialogRef;
  private readonly from?: 'left' | 'right';

  /** The user asks to close it, by a tap beside it or with Escape. */
  readonly dismissed: Observable<unknown>;
  /** It has slid in. */
  readonly shown: Promise<unknown>;

  constructor(injector: Injector, template: TemplateRef<unknown>, { from, ...config }: SlidingPanelConfig) {
    this.from = from;
    this.dialog = injector.get(Dialog).open(template, {
      ...config,
      autoFocus: 'dialog', // a field would open the keyboard
      backdropClass: 'cdk-overlay-dark-backdrop',
      scrollStrategy: createNoopScrollStrategy(),
      disableClose: true,
      closeOnNavigation: false,
    });
    this.dismissed = merge(this.dialog.backdropClick, this.dialog.keydownEvents.pipe(filter(({ key }) => key === 'Escape')));
    this.shown = this.slide('in');
  }

  async close(): Promise<void> {
    this.dialog.overlayRef.detachBackdrop();
    await this.slide('out');
    this.dialog.close();
  }

  private async slide(way: 'in' | 'out'): Promise<unknown> {
    const panel = this.dialog.overlayRef.overlayElement;
    if (!this.from || !panel?.animate) return;
    const away = matchMedia('(prefers-reduced-motion)').matches ? { opacity: 0 } : { translate: this.from === 'left' ? '-100vw' : '100vw' };
    const token = (name: string) => getComputedStyle(panel).getPropertyValue(name);
    const animation =
      way === 'in'
        ? panel.animate({ ...away, offset: 0 }, { duration: 320, easing: token('--mv-ease') })
        : panel.animate(away, { duration: 200, easing: token('--mv-ease-out'), fill: 'forwards' });
    return animation.finished;
  }
}
