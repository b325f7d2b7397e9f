import { ChangeDetectionStrategy, Component } from '@angular/core';
import { UIView } from '@uirouter/angular';
@Component({
  selector: 'kiv-org-admin-menu-lib-phone-layout',
  imports: [UIView],
  template: `<ui-view name="content" />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PhoneLayoutComponent {}
