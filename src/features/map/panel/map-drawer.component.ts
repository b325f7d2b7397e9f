import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { MapPanelEvent, MapPanelView } from './map-panel-view';
import { PanelContentComponent } from './panel-content.component';
import { SideBarHeaderComponent } from './side-bar-header.component';

/**
 * The panel at the left edge of the map, on desktops. `kiv-map-lib-map-search` as content stays above the panel; other content, such as the
 * floor switcher, stands beside it. Without a view only these show.
 */
@Component({
  selector: 'kiv-map-lib-map-drawer',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PanelContentComponent, SideBarHeaderComponent],
  template: `
    <div class="search"><ng-content select="kiv-map-lib-map-search" /></div>
    @if (view(); as panel) {
      <section [attr.aria-label]="panel.name" animate.enter="entering" animate.leave="leaving">
        <kiv-map-lib-side-bar-header [view]="panel" (action)="action.emit($event)" />
        @defer (on immediate) {
          <mv-map-panel-content [entity]="panel.entity" />
        }
      </section>
    }
    <div class="beside"><ng-content /></div>
  `,
  styleUrl: './map-drawer.component.scss',
})
export class MapDrawerComponent {
  readonly view = input.required<MapPanelView | undefined>();
  readonly action = output<MapPanelEvent>();
}
