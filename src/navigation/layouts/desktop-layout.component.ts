import { ChangeDetectionStrategy, Component } from '@angular/core';
import { UIView } from '@uirouter/angular';
import { HeaderMainMenuViewComponent } from '../header/header-main-menu-view.component';
import { NextLectureBarComponent } from '../next-lecture/next-lecture-bar.component';
import { followHeading } from './follow-heading';

/** The frame of the screens on a desktop. */
@Component({
  selector: 'kiv-router-layout-lib-desktop-layout',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [HeaderMainMenuViewComponent, NextLectureBarComponent, UIView],
  template: `
    <kiv-menu-lib-header-main-menu-view />
    <kiv-warning-header-lib-next-lecture-header />
    <main><ui-view name="content" /></main>
  `,
  styleUrl: './layout.scss',
})
export class DesktopLayoutComponent {
  constructor() {
    followHeading();
  }
}
