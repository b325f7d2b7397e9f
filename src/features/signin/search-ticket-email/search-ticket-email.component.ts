import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({ selector: 'kiv-search-ticket-email-view', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
export class SearchTicketEmailViewComponent {}
