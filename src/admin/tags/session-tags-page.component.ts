import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The tags of sessions, and the buttons that filter the programme by them. */
@Component({
  selector: 'kiv-org-admin-config-lib-lectures-classification-view',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SessionTagsPageComponent {}
