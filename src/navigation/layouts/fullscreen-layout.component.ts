import { ChangeDetectionStrategy, Component } from '@angular/core';
import { UIView } from '@uirouter/angular';
import { followHeading } from './follow-heading';

/** A layout without header or menus, on every device. */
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
