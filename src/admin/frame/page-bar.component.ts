import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'kiv-org-admin-menu-lib-org-admin-submenu-view',

  template: ``,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PageBarComponent {}
