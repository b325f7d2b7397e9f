import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'kiv-org-admin-config-lib-menu-editor-view',

  template: ``,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MenuEditorComponent {}
