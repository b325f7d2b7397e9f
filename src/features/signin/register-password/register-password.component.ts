import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({ selector: 'kiv-register-password-view', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
export class RegisterPasswordViewComponent {}
