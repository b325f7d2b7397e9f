import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({ selector: 'kiv-resend-ticket-list-email-view', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
export class ResendTicketListEmailViewComponent {}
