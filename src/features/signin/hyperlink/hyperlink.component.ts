import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({ selector: 'kiv-hyperlink-view', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
export class HyperlinkViewComponent {}
