import { fromBase64Url } from '@core/hyperlinks/hyperlink.api';
import { UrlScreen } from '../screens/inject-screen';

/** The parameters that `LoginSigninLibRouteService` writes into URLs, except the e-mail address and link, which `SigninStore` provides. */
export const signinScreens = {
  /** The login and the registration with a password. */
  password: new UrlScreen(({ data }) => ({ isEmailFixed: !!data['isEmailFixed'] })),
  whitelabelLogin: new UrlScreen(({ paramMap }) => ({ agencyId: paramMap.get('agencyId')! })),
  ticketResult: new UrlScreen(({ paramMap, queryParamMap }) => ({
    query: fromBase64Url(paramMap.get('query')!),
    /** The token of the link that proves the e-mail address. */
    authLink: queryParamMap.get('authLink') ?? undefined,
  })),
  ticketValidationEmail: new UrlScreen(({ paramMap }) => ({ orgTicketId: fromBase64Url(paramMap.get('orgTicketId')!) })),
  ticketListEmail: new UrlScreen(({ paramMap, queryParamMap }) => ({
    email: paramMap.get('email')!,
    nTickets: Number(queryParamMap.get('nTickets') ?? 1),
  })),
};
