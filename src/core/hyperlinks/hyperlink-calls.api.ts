import { call } from '../requests/call';
import { reasonEnum } from '../requests/reason-enum';

/** The link token that a URL resolves to. */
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
    payload: ['hyperlink'],
  }),
  /** The link that opens after this one, as after a login link, which can have been used up. */
  unchain: call<{ readonly hyperlink: string }, Found>()({
    url: '/api/v1/hyperlink/unchain',
    log: 'Unchain hyperlink',
    reasonEnum: reasonEnum('UnchainHyperlinkReason'),
    skipAuthorization: true,
    payload: ['hyperlink'],
  }),
  /** The caller replaces `url` with the path to resolve: `{ ...hyperlinkApi.ofAddress, url: '/join/EXPO' }`. */
  ofAddress: call<{ readonly name?: string; readonly target?: string }, Found>()({
    url: '/go/:name',
    log: 'Resolve link',
    reasonEnum: reasonEnum('ResolveLinkReason'),
    payload: ['hyperlink'],
  }),
  /** Makes a link by which others add the user to their contacts, to be shown as a QR code. */
  contactQrCode: call<{ readonly orgId: string }, Found>()({
    url: '/api/v1/contact/hyperlink/add',
    log: 'Request profile connect QR code',
    reasonEnum: reasonEnum('AddContactHyperlinkReason'),
    payload: ['hyperlink'],
  }),
};
