import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { OrgMapLayerId } from '@core/ids/org-ids';
import type { VendorProjection } from '@repositories/vendor/vendor.service';

/** Finds exhibitors by their names, to show them on the map. */
@Component({
  selector: 'kiv-map-lib-map-search',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: ``,
})
export class MapSearchComponent {
  readonly orgMapLayerId = input.required<OrgMapLayerId>();
  /** The name of what the panel shows. */
  readonly text = input('');
  readonly chosen = output<VendorProjection>();
  /** The user has emptied the field, which also closes the panel. */
  readonly cleared = output();
}
