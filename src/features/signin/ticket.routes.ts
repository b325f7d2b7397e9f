/*
 * Maps the addresses of the ticket screens to their components. A route without children matches
 * only if it takes up the whole rest of the address, so `email` may stand before `email/select`.
 * Two routes carry an encoded last part, and `endsInBase64` checks it before they match, so their
 * screens are not opened with something undecodable.
 */
import { CanMatchFn, Routes } from '@angular/router';
import { fromBase64Url } from '@core/hyperlinks/hyperlink.api';
import { ResendTicketListEmailViewComponent } from './resend-ticket-list-email/resend-ticket-list-email.component';
import { ResendTicketValidationEmailViewComponent } from './resend-ticket-validation-email/resend-ticket-validation-email.component';
import { SearchTicketCodeViewComponent } from './search-ticket-code/search-ticket-code.component';
import { SearchTicketEmailViewComponent } from './search-ticket-email/search-ticket-email.component';
import { SearchTicketResultViewComponent } from './search-ticket-result/search-ticket-result.component';
import { TicketEmailViewComponent } from './ticket-email/ticket-email.component';
import { TicketStartNowViewComponent } from './ticket-start-now/ticket-start-now.component';

/** An address whose last part is not Base64, for example because it was cut off, is treated like an unknown one. */
const endsInBase64: CanMatchFn = (_, segments) => {
  // The decoded value is dropped; what counts is whether decoding throws. Returning false from
  // `canMatch` lets the router go on to other routes instead of stopping the navigation.
  try {
    fromBase64Url(segments.at(-1)!.path);
    return true;
  } catch {
    return false;
  }
};

/** Below "ngx-signin/ticket". Loaded together, as the account's screens are. */
const routes: Routes = [
  { path: 'start-now/:orgId/:hyperlink', component: TicketStartNowViewComponent },
  {
    path: 'claim/:hyperlink',
    // The dynamic import keeps this screen out of the bundle that the other routes share; it is
    // fetched on the first visit.
    loadComponent: () => import('./ticket-claim/ticket-claim.component').then((m) => m.ClaimAdditionalTicketViewComponent),
  },
  { path: 'email', component: SearchTicketEmailViewComponent },
  { path: 'email/select', component: TicketEmailViewComponent },
  { path: 'code', component: SearchTicketCodeViewComponent },
  { path: 'result/:query', canMatch: [endsInBase64], component: SearchTicketResultViewComponent },
  { path: 'email/validate/:orgTicketId', canMatch: [endsInBase64], component: ResendTicketValidationEmailViewComponent },
  { path: 'email/list/:email', component: ResendTicketListEmailViewComponent },
];
/**
 * As a default export, the routes can be given to `loadChildren` by a bare `import()`.
 */
export default routes;
