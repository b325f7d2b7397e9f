import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { MapPanelEvent, MapPanelView } from './map-panel-view';

/**
 * The panel at the lower edge of the map, on phones. The user expands and closes it. Its content, such as the floor switcher, rides on the
 * sheet. Without a view only that shows.
 */
@Component({
  selector: 'kiv-map-lib-bottom-sheet',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-content />`,
})
export class MapBottomSheetComponent {
  readonly view = input.required<MapPanelView | undefined>();
  readonly action = output<MapPanelEvent>();
}
