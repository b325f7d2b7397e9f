import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({ selector: 'kiv-ticket-email-view', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
export class TicketEmailViewComponent {}
