import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({ selector: 'kiv-agency-lib-agency-event-formats', template: '', changeDetection: ChangeDetectionStrategy.OnPush })
export class EventFormatsPageComponent {}
