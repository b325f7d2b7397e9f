import { ChangeDetectionStrategy, Component } from '@angular/core';
import { UIView } from '@uirouter/angular';
import { followHeading } from './follow-heading';

/** Nothing but the screen, on every device. */
@Component({
  selector: 'kiv-router-layout-lib-fullscreen-layout',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [UIView],
  template: ` <main><ui-view name="fullscreen" /></main> `,
  styleUrl: './layout.scss',
})
export class FullscreenLayoutComponent {
  constructor() {
    followHeading();
  }
}
