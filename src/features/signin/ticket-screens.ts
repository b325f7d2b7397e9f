// Loaded together, as the account's screens are.
export { ResendTicketListEmailViewComponent } from './resend-ticket-list-email/resend-ticket-list-email.component';
export { ResendTicketValidationEmailViewComponent } from './resend-ticket-validation-email/resend-ticket-validation-email.component';
export { SearchTicketCodeViewComponent } from './search-ticket-code/search-ticket-code.component';
export { SearchTicketEmailViewComponent } from './search-ticket-email/search-ticket-email.component';
export { SearchTicketResultViewComponent } from './search-ticket-result/search-ticket-result.component';
export { TicketEmailViewComponent } from './ticket-email/ticket-email.component';
export { TicketStartNowViewComponent } from './ticket-start-now/ticket-start-now.component';
