import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({ selector: 'kiv-resend-password-reset-view', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
export class ResendPasswordResetViewComponent {}
