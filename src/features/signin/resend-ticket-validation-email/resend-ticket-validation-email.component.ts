import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({ selector: 'kiv-resend-ticket-validation-email-view', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
export class ResendTicketValidationEmailViewComponent {}
