import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({ selector: 'kiv-news-lib-mobile-post-detail', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
export class MobilePostComponent {}
