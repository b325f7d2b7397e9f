import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The places where participants meet. */
@Component({
  selector: 'kiv-org-admin-spot-lib-spot-grid-view',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SpotsPageComponent {}
