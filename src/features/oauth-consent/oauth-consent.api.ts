import type { OAuth2Request } from '@core/hyperlinks/hyperlink.api';
import { call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';

/** The site that asks for access, and the code with which it gets that. */
export interface OAuthStatusJson {
  readonly name: string;
  readonly logo?: string | null;
  readonly website?: string | null;
  readonly termsAndConditions?: string | null;
  /** Where the site expects the user back; the backend has checked it. */
  readonly redirectUrl: string;
  readonly authorizationCode: string;
}

export const oauthApi = {
  status: call<OAuth2Request, OAuthStatusJson>()({
    url: '/api/v1/oauth/status',
    log: 'Read oauth request',
    reasonEnum: reasonEnum('OAuthStatusReason'),
    payload: ['redirectUrl', 'authorizationCode'],
    isBackground: true,
  }),
};
