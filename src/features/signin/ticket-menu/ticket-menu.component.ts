import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({ selector: 'kiv-ticket-menu-view', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
export class TicketMenuViewComponent {}
