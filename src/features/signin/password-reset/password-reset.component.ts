import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({ selector: 'kiv-password-reset-view', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
export class PasswordResetViewComponent {}
