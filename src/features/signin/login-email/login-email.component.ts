import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({ selector: 'kiv-login-email-view', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
export class LoginEmailViewComponent {}
