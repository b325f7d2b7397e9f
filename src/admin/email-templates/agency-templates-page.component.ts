import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({ selector: 'kiv-email-template-grid-lib-grid-view', template: '', changeDetection: ChangeDetectionStrategy.OnPush })
export class AgencyTemplatesPageComponent {}
