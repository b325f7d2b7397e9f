import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({ selector: 'kiv-send-login-link-view', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
export class SendLoginLinkViewComponent {}
