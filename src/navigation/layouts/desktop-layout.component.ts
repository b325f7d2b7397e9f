import { ChangeDetectionStrategy, Component } from '@angular/core';
import { UIView } from '@uirouter/angular';
import { followHeading } from './follow-heading';

/** The frame of the screens on a desktop. */
@Component({
  selector: 'kiv-router-layout-lib-desktop-layout',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [UIView],
  template: ` <main><ui-view name="content" /></main> `,
  styleUrl: './layout.scss',
})
export class DesktopLayoutComponent {
  constructor() {
    followHeading();
  }
}
