import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { BackgroundPictureDirective } from '@ui-kit/layout/background-picture.directive';
import { CenterContainerComponent } from '@ui-kit/layout/center-container.component';
import { ContentContainerComponent } from '@ui-kit/layout/content-container.component';
import { OverlayHeaderComponent } from '@ui-kit/layout/overlay-header.component';
import { PageCenterCardComponent } from '@ui-kit/layout/page-center-card.component';
import { SidebarContainerComponent } from '@ui-kit/layout/sidebar-container.component';
import { StickyColumnComponent } from '@ui-kit/layout/sticky-column.component';
import { type SwipeDirection, SwipeDirective } from '@ui-kit/layout/swipe.directive';
import { VirtualScrollForDirective } from '@ui-kit/virtual-scroll/virtual-scroll-for.directive';
import { VirtualScrollViewportComponent } from '@ui-kit/virtual-scroll/virtual-scroll-viewport.component';
import { SampleComponent } from './sample.component';

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    BackgroundPictureDirective,
    CenterContainerComponent,
    ContentContainerComponent,
    MatButton,
    OverlayHeaderComponent,
    PageCenterCardComponent,
    SampleComponent,
    SidebarContainerComponent,
    StickyColumnComponent,
    SwipeDirective,
    VirtualScrollForDirective,
    VirtualScrollViewportComponent,
  ],
  templateUrl: './layout.section.html',
  styleUrl: './layout.section.scss',
})
export class LayoutSection {
  protected readonly topics = ['Night logistics', 'Kerbs and streets', 'Cold chain', 'Ports and rail', 'People and work'];
  protected readonly sponsors = ['Halvoro', 'Quayline', 'Brindle + Fenn', 'Tessavo', 'Norrvik'];
  protected readonly sessions = Array.from({ length: 200 }, (_, i) => `Session ${i + 1}`);
  protected readonly name = (session: string) => session;

  protected readonly swipe = signal<SwipeDirection | undefined>(undefined);
}
