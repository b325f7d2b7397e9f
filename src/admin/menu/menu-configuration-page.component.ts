import { ChangeDetectionStrategy, Component } from '@angular/core';

/** A preview of how the tabs of the event will be edited. */
@Component({
  selector: 'kiv-org-admin-menu-edit-lib-menu-configuration-view',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MenuConfigurationPageComponent {}
