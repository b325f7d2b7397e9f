import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'kiv-org-admin-config-lib-options-view',

  template: ``,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OptionsPageComponent {}
