import { oauthApi } from '../../../src/features/oauth-consent/oauth-consent.api';
import { on, refuse } from '../../server/protocol';

/** The sites that may ask for access to an account, by their client id. The code works only with the site's own secret. */
const clients: Readonly<Record<string, { readonly name: string; readonly path: string }>> = {
  sample: { name: 'Parcel Atlas', path: '/sample/client' },
};

on(oauthApi.status, ['LOGIN'], ({ clientId, redirectUrl }, { backend }) => {
  const client = clients[clientId];
  if (!client || redirectUrl !== client.path) return refuse('BAD_REQUEST');
  const home = `${backend.url}${client.path}`;
  return {
    name: client.name,
    logo: '/sample/pictures/4/logo.svg',
    website: home,
    termsAndConditions: '/sample/terms',
    redirectUrl: home,
    authorizationCode: 'sample/code+1=',
  };
});
