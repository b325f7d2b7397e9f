import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'kiv-org-admin-config-lib-access-editor-view',

  template: ``,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AccessEditorComponent {}
