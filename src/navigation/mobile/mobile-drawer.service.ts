import { inject, Injectable, Injector, type TemplateRef, type ViewContainerRef } from '@angular/core';
import { BehaviorSubject, distinctUntilChanged, type Observable } from 'rxjs';
import { SlidingPanel } from './sliding-panel';

export interface MobileDrawerConfig {
  /** Must draw its own background. Gets this service as `let-drawer`, and `templateData` as `let-data="data"`. */
  readonly templateRef: TemplateRef<unknown>;
  readonly vc: ViewContainerRef;
  readonly templateData?: object;
  /** The accessible name of the panel. */
  readonly label: string;
  readonly animate?: boolean;
  readonly slideInFrom?: 'left' | 'right';
}

/** Slides any template into the middle of the screen, one at a time. For a drawer at the edge there is `mobile-lib-portal-drawer`. */
@Injectable({ providedIn: 'root' })
export class MobileDrawerService {
  private readonly injector = inject(Injector);
  private readonly isShown = new BehaviorSubject(false);
  private panel?: SlidingPanel;

  /** True once it has slid in. */
  readonly isOverlayShown: Observable<boolean> = this.isShown.pipe(distinctUntilChanged());

  show({ templateRef, vc, templateData = {}, label, animate = true, slideInFrom = 'left' }: MobileDrawerConfig): void {
    if (this.panel) return;
    const panel = (this.panel = new SlidingPanel(this.injector, templateRef, {
      from: animate ? slideInFrom : undefined,
      viewContainerRef: vc,
      templateContext: { $implicit: this, data: templateData },
      ariaLabel: label,
    }));
    panel.dismissed.subscribe(() => this.hide());
    void panel.shown.then(() => this.panel === panel && this.isShown.next(true));
  }

  hide(): void {
    void this.panel?.close();
    this.panel = undefined;
    this.isShown.next(false);
  }
}
