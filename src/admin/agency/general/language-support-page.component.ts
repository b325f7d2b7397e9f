import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({ selector: 'kiv-agency-lib-agency-language-support', template: '', changeDetection: ChangeDetectionStrategy.OnPush })
export class LanguageSupportPageComponent {}
