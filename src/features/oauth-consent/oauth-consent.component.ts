import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({ selector: 'kiv-oauth-consent', template: '', changeDetection: ChangeDetectionStrategy.OnPush })
export class OAuthConsentComponent {}
