import { call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';

type Bot = { readonly kind: 'ORG_FIRST_RUN'; readonly orgId: string } | { readonly kind: 'ONBOARD_HELPER'; readonly orgId: null };

/** Accounts that write by themselves. */
export const botApi = {
  /** Lets a bot welcome the user, in an event or without one. Its chat arrives as any other. */
  invite: call<Bot>()({
    url: '/api/v1/bot/invite',
    log: 'Invite bot',
    reasonEnum: reasonEnum('InviteBotReason'),
    isBackground: true,
  }),
};
