import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The tags of exhibitors. */
@Component({
  selector: 'kiv-org-admin-config-lib-taxonomy-vendors-view',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ExhibitorTagsPageComponent {}
