import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({ selector: 'kiv-search-ticket-code-view', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
export class SearchTicketCodeViewComponent {}
