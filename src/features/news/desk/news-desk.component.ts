import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({ selector: 'kiv-news-lib-news-desk', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
export class NewsDeskComponent {}
