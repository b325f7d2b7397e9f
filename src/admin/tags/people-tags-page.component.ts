import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The tags of people. */
@Component({
  selector: 'kiv-org-admin-config-lib-taxonomy-speakers-view',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PeopleTagsPageComponent {}
