import { ChangeDetectionStrategy, Component } from '@angular/core';

/** Opens the choice of the time zones that `mv-zone-times` shows. */
@Component({
  selector: 'mv-zones-button',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '',
})
export class ZonesButtonComponent {}
