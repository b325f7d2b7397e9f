import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({ selector: 'kiv-send-email-validation-view', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
export class SendEmailValidationViewComponent {}
