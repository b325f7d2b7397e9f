import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({ selector: 'kiv-news-lib-news-feed', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
export class NewsFeedComponent {}
