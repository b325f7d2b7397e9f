import {
  ChangeDetectionStrategy,
  Component,
  effect,
  inject,
  Injector,
  input,
  output,
  type TemplateRef,
  untracked,
  viewChild,
} from '@angular/core';
import { SwipeDirective } from '@ui-kit/layout/swipe.directive';
import { SafeAreaComponent } from '@ui-kit/phone/safe-area.component';
import { SlidingPanel } from './sliding-panel';

/**
 * Shows its content in a drawer at the left edge of a phone. The content is a column that scrolls, and brings its own padding.
 *
 *     <mobile-lib-portal-drawer label="Filter" [isOpen]="isOpen()" (closed)="isOpen.set(false)">…</mobile-lib-portal-drawer>
 */
@Component({
  selector: 'mobile-lib-portal-drawer',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [SafeAreaComponent, SwipeDirective],
  template: `
    <ng-template #panel>
      <div class="panel" kivSwipe (swipeDir)="$event === 'LEFT' && closed.emit()">
        <kiv-status-bar-lib-safe-area side="top" />
        <div class="content"><ng-content /></div>
        <kiv-status-bar-lib-safe-area side="bottom" />
        <!-- For screen readers on a touch screen, which have neither the swipe nor Escape. -->
        <button class="cdk-visually-hidden" type="button" tabindex="-1" i18n="@@mobile_lib.drawer.close" (click)="closed.emit()">
          Back to the page
        </button>
      </div>
    </ng-template>
  `,
  styles: `
    :host {
      display: none;
    }

    .panel {
      display: flex;
      flex-direction: column;
      width: 75vw;
      height: 100%;
      padding-left: env(safe-area-inset-left);
      background: var(--mv-raised);
      box-shadow: var(--mv-shadow-2);
    }

    .content {
      display: flex;
      flex: 1;
      flex-direction: column;
      min-height: 0;
      overflow: hidden auto;
      overscroll-behavior: contain;
      scrollbar-width: none;
    }
  `,
})
export class PortalDrawerComponent {
  readonly isOpen = input(false);
  /** The accessible name of the drawer. */
  readonly label = input($localize`:@@mobile_lib.drawer.label:Menu`);
  /** Asks to set `isOpen` to false: after a tap beside the drawer, a swipe to the left, Escape, and when the screen changes. */
  readonly closed = output<void>();

  private readonly injector = inject(Injector);
  private readonly template = viewChild.required<TemplateRef<unknown>>('panel');

  constructor() {
    effect((onCleanup) => {
      if (this.isOpen()) onCleanup(untracked(() => this.open()));
    });
  }

  /** Returns a function that closes the drawer. */
  private open(): () => void {
    const panel = new SlidingPanel(this.injector, this.template(), this.label());
    panel.dismissed.subscribe(() => this.closed.emit());
    return () => void panel.close();
  }
}
