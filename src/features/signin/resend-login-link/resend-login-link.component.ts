import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({ selector: 'kiv-resend-login-link-view', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
export class ResendLoginLinkViewComponent {}
