import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({ selector: 'kiv-ticket-start-now-view', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
export class TicketStartNowViewComponent {}
