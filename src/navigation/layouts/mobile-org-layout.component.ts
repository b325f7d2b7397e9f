import { ChangeDetectionStrategy, Component } from '@angular/core';
import { UIView } from '@uirouter/angular';
import { followHeading } from './follow-heading';
import { eventName } from './event-name';

/** The frame of the screens of an event on a phone. */
@Component({
  selector: 'kiv-router-layout-lib-mobile-org-layout',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [UIView],
  template: ` <main><ui-view name="content" /></main> `,
  styleUrl: './layout.scss',
})
export class MobileOrgLayoutComponent {
  constructor() {
    followHeading(eventName());
  }
}
