import { ChangeDetectionStrategy, Component, signal } from '@angular/core';

/**
 * The head of a long page in short. Stands below the head itself, unseen, and shows at the top of the page once the head has
 * been scrolled away.
 */
@Component({
  selector: 'kiv-sticky-scroll-lib-overlay-header',
  template: `<ng-content />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OverlayHeaderComponent {
  readonly isVisible = signal(false);
}
