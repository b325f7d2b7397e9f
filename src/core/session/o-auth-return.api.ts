import { call } from '../requests/call';
import { reasonEnum } from '../requests/reason-enum';

/**
 * Completes an external login that was begun in the phone app, using the query of the provider's return URL. The response has the
 * in-app URL to continue with.
 */
export const oAuthReturnApi = (provider: string, query: string) => {
  const path = ['apple', 'facebook', 'linkedin'].includes(provider) ? 'oauth-app-callback' : 'oauth-app';
  return call<object, { readonly linkUrl: string }>()({
    url: `/ext/${provider}/${path}?${query}`,
    log: `Send ${provider} oauth state to backend`,
    reasonEnum: reasonEnum('OAuthReturnReason'),
    payload: ['linkUrl'],
  });
};
