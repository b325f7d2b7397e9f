import { ChangeDetectionStrategy, Component } from '@angular/core';
import { UIView } from '@uirouter/angular';

/** The pages of an agency, with the sidebar of their areas. */
@Component({
  selector: 'kiv-agency-lib-frame',
  imports: [UIView],
  template: `<ui-view name="content" />`,
  host: { class: 'mv-console' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AgencyFrameComponent {}
