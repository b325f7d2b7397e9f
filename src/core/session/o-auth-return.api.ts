import { call } from '../requests/call';
import { reasonEnum } from '../requests/reason-enum';

/**
 * Ends a login at an outside provider that was begun in the phone app, with the query that the provider has sent the user back with.
 * Answers the address inside the app to go on with.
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
