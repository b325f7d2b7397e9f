import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { MapPanelEvent, MapPanelView } from './map-panel-view';

/**
 * The panel at the left edge of the map, on desktops. `kiv-map-lib-map-search` as content stays above the panel; other content, such as the
 * floor switcher, stands beside it. Without a view only these show.
 */
@Component({
  selector: 'kiv-map-lib-map-drawer',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-content select="kiv-map-lib-map-search" /><ng-content />`,
})
export class MapDrawerComponent {
  readonly view = input.required<MapPanelView | undefined>();
  readonly action = output<MapPanelEvent>();
}
