import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({ selector: 'kiv-use-email-validation-view', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
export class UseEmailValidationViewComponent {}
