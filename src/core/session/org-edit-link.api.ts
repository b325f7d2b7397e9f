import { call } from '../requests/call';
import { type LoginData, UseHyperlinkReason } from './auth.api';

export const orgEditLinkApi = {
  /** Gives whoever has the link a session in which they can edit exhibitors of an event. A logged-in addressee sends the account's token. */
  use: call<{ readonly hyperlink: string; readonly sessionId?: string; readonly jwt?: string }, LoginData>()({
    url: '/api/v1/auth/use-org-edit-link',
    log: 'Use edit link',
    reasonEnum: UseHyperlinkReason,
    skipAuthorization: true,
    payload: ['jwt'],
  }),
};
