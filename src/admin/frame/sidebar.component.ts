import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'kiv-org-admin-menu-lib-menu-view',

  template: ``,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SidebarComponent {}
