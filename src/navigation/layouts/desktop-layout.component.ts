import { ChangeDetectionStrategy, Component } from '@angular/core';
import { registerSessionIcons } from '@ui-kit/icons/session-icons';
import { SkipLinksComponent } from '@ui-kit/layout/skip-links.component';
import { FailedReadsComponent } from '@ui-kit/list-states/failed-reads.component';
import { UIView } from '@uirouter/angular';
import { HeaderMainMenuViewComponent } from '../header/header-main-menu-view.component';
import { WarningHeaderComponent } from '../notifications/warning-header.component';
import { eventName } from './event-name';
import { followHeading } from './follow-heading';

const imports = [FailedReadsComponent, HeaderMainMenuViewComponent, SkipLinksComponent, UIView, WarningHeaderComponent];
const template = `
  <mv-skip-links />
  <kiv-menu-lib-header-main-menu-view />
  <kiv-warning-header-lib-warning-header-view />
  <mv-failed-reads />
  <div class="columns">
    <ui-view name="sidebar" />
    <main><ui-view name="content" /></main>
  </div>
`;

/** The frame of the screens on a desktop. */
@Component({
  selector: 'kiv-router-layout-lib-desktop-layout',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports,
  template,
  styleUrl: './layout.scss',
})
export class DesktopLayoutComponent {
  constructor() {
    registerSessionIcons();
    followHeading(eventName());
  }
}

/** The same for the screens of an event. */
@Component({
  selector: 'kiv-router-layout-lib-desktop-org-layout',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports,
  template,
  styleUrl: './layout.scss',
})
export class DesktopOrgLayoutComponent extends DesktopLayoutComponent {}
