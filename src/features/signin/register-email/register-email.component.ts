import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({ selector: 'kiv-register-email-view', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
export class RegisterEmailViewComponent {}
