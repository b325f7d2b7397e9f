import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({ selector: 'kiv-redirect-view', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
export class SigninRedirectViewComponent {}
