import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'kiv-org-admin-config-lib-connections-editor-view',

  template: ``,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ConnectionsEditorComponent {}
