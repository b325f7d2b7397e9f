import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({ selector: 'kiv-agency-lib-org-form-grid-view', template: '', changeDetection: ChangeDetectionStrategy.OnPush })
export class EventsPageComponent {}
