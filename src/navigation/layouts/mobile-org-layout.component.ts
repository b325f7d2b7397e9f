import { ChangeDetectionStrategy, Component } from '@angular/core';
import { registerSessionIcons } from '@ui-kit/icons/session-icons';
import { SkipLinksComponent } from '@ui-kit/layout/skip-links.component';
import { UIView } from '@uirouter/angular';
import { MobileFooterComponent } from '../mobile/mobile-footer.component';
import { MobileHeaderComponent } from '../mobile/mobile-header.component';
import { SplashScreenComponent } from '../mobile/splash-screen.component';
import { followHeading } from './follow-heading';
import { eventName } from './event-name';

/** The frame of the screens of an event on a phone. */
@Component({
  selector: 'kiv-router-layout-lib-mobile-org-layout',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MobileFooterComponent, MobileHeaderComponent, SkipLinksComponent, SplashScreenComponent, UIView],
  templateUrl: './mobile-layout.component.html',
  styleUrl: './mobile-layout.component.scss',
})
export class MobileOrgLayoutComponent {
  constructor() {
    registerSessionIcons();
    followHeading(eventName());
  }
}
