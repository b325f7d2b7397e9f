import { ChangeDetectionStrategy, Component } from '@angular/core';
import { UIView } from '@uirouter/angular';
import { followHeading } from './follow-heading';
import { eventName } from './event-name';

/** The frame of the screens of an event on a desktop. */
@Component({
  selector: 'kiv-router-layout-lib-desktop-org-layout',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [UIView],
  template: `
    <ui-view name="sidebar" />
    <div>
      <ui-view name="header" />
      <main><ui-view name="content" /></main>
    </div>
  `,
  styleUrl: './layout.scss',
})
export class DesktopOrgLayoutComponent {
  constructor() {
    followHeading(eventName());
  }
}
