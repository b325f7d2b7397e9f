import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The info pages of the event, and the tabs that list them. */
@Component({
  selector: 'kiv-org-admin-page-lib-pages-view',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PagesPageComponent {}
