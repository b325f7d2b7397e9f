import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'kiv-org-admin-menu-lib-mobile-org-admin-menu',

  template: ``,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MobileOrgAdminMenuComponent {}
