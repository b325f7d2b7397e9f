import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'kiv-settings-lib-beta-features',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BetaFeaturesComponent {}
