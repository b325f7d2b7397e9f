import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({ selector: 'kiv-search-ticket-result-view', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
export class SearchTicketResultViewComponent {}
