import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The colours of the event, and whether it is dark. */
@Component({
  selector: 'kiv-org-admin-branding-lib-color-scheme-view-container',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ColorsPageComponent {}
