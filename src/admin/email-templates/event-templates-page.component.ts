import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({ selector: 'kiv-email-template-grid-lib-event-view', template: '', changeDetection: ChangeDetectionStrategy.OnPush })
export class EventTemplatesPageComponent {}
