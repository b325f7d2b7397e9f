import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The pictures of the event. */
@Component({
  selector: 'kiv-org-admin-branding-lib-branding-view',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PicturesPageComponent {}
