import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({ selector: 'kiv-agency-lib-agency-company-view', template: '', changeDetection: ChangeDetectionStrategy.OnPush })
export class CompanyPageComponent {}
