import { ChangeDetectionStrategy, Component } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { registerSessionIcons } from '@ui-kit/icons/session-icons';
import { isWindowLow } from '@ui-kit/layout/low-window';
import { SkipLinksComponent } from '@ui-kit/layout/skip-links.component';
import { FailedReadsComponent } from '@ui-kit/list-states/failed-reads.component';
import { UIView } from '@uirouter/angular';
import { MobileFooterComponent } from '../mobile/mobile-footer.component';
import { MobileHeaderComponent } from '../mobile/mobile-header.component';
import { SplashScreenComponent } from '../mobile/splash-screen.component';
import { TabsButtonComponent } from '../mobile/tabs-button.component';
import { eventName } from './event-name';
import { followHeading } from './follow-heading';

const imports = [
  FailedReadsComponent,
  MobileFooterComponent,
  MobileHeaderComponent,
  SkipLinksComponent,
  SplashScreenComponent,
  TabsButtonComponent,
  UIView,
];

/** The frame of the screens on a phone. */
@Component({
  selector: 'kiv-router-layout-lib-mobile-layout',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports,
  templateUrl: './mobile-layout.component.html',
  styleUrl: './mobile-layout.component.scss',
})
export class MobileLayoutComponent {
  protected readonly isLowest = toSignal(isWindowLow('lowest'));

  constructor() {
    registerSessionIcons();
    followHeading(eventName());
  }
}

/** The same for the screens of an event. */
@Component({
  selector: 'kiv-router-layout-lib-mobile-org-layout',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports,
  templateUrl: './mobile-layout.component.html',
  styleUrl: './mobile-layout.component.scss',
})
export class MobileOrgLayoutComponent extends MobileLayoutComponent {}
