import { call } from '../requests/call';
import { reasonEnum } from '../requests/reason-enum';

/** The token of the link that an address stands for. */
interface Found {
  readonly hyperlink: string;
}

export const hyperlinkApi = {
  /** A short token is the signature of the whole one. */
  unshorten: call<{ readonly shortToken: string }, Found>()({
    url: '/api/v1/hyperlink/unshorten',
    log: 'Resolve shortened hyperlink token',
    reasonEnum: reasonEnum('UnshortenHyperlinkReason'),
    skipAuthorization: true,
  }),
  /** Events are joined by a code. Like a deep link, the call goes to the address itself: `{ ...hyperlinkApi.joinLink, url }`. */
  joinLink: call<{ readonly code?: string }, Found>()({
    url: '/join/:code',
    log: 'Resolve join link',
    reasonEnum: reasonEnum('JoinLinkReason'),
  }),
  deepLink: call<{ readonly name?: string }, Found>()({
    url: '/go/:name',
    log: 'Resolve deep link',
    reasonEnum: reasonEnum('DeepLinkReason'),
  }),
};
