/*
 * Holds one example action for each kind of link, as plain data that refers to records of the
 * sample world by id. The overview page turns the list into links, and the debug links copy single
 * entries and replace their targets. Since both use the same objects, copy an entry to vary it
 * instead of changing it.
 */
import type { HyperlinkAction, OrgAction, OwnAction } from '../../src/core/hyperlinks/hyperlink.api';
import { profileIdOf } from '../records/event-access';

/**
 * The mapped type of `links` needs an entry for each of these, so a new action type in `OrgAction`
 * or `OwnAction` does not compile until it has a sample.
 */
type Kind = (OrgAction | OwnAction)['actionType'] | 'EMAIL_ALIAS' | 'ORG_INVITE';
/**
 * Picks the member of the union with this action type, so that `links.LECTURE` is known to have an
 * `eventId` and can be spread into another lecture action.
 */
type Linked<T extends Kind> = Extract<HyperlinkAction, { readonly actionType: T }>;

const orgId = 'expo';

/** One link of each kind, addressed to Anna. */
export const links: { readonly [T in Kind]: Linked<T> } = {
  ORG: { actionType: 'ORG', orgId, actionTarget: 'PARTICIPANTS' },
  ORG_INVITE: { actionType: 'ORG_INVITE', orgId, interactive: false },
  ORG_ADMIN: { actionType: 'ORG_ADMIN', orgId, actionTarget: 'ORG_NAME' },
  ORG_PROFILE: { actionType: 'ORG_PROFILE', orgId, profileId: profileIdOf('sam'), actionTarget: 'PROFILE' },
  VIDEO_ROOM: { actionType: 'VIDEO_ROOM', orgId, profileId: profileIdOf('sam'), videoRoomId: 'room' },
  LECTURE: { actionType: 'LECTURE', orgId, eventId: 'session12', actionTarget: 'ENROLL' },
  VENDOR: { actionType: 'VENDOR', orgId, vendorId: 'exhibitor0', actionTarget: 'INFO' },
  PAGE: { actionType: 'PAGE', orgId, pageMenuId: 'info', pageId: 'info', actionTarget: 'VIEW' },
  PRODUCT: { actionType: 'PRODUCT', orgId, catalogId: 'innovations', productId: 'product0', actionTarget: 'VIEW' },
  POST: { actionType: 'POST', orgId, postId: 'post0', actionTarget: 'VIEW' },
  EVENT: { actionType: 'EVENT', eventId: 'meeting0', actionTarget: 'RSVP_YES' },
  CHAT: { actionType: 'CHAT', chatId: 'PAIR-anna-ben', actionTarget: 'VIEW' },
  CONTACT_REQUEST: { actionType: 'CONTACT_REQUEST', orgId, profileId: profileIdOf('sam') },
  BLOCK: { actionType: 'BLOCK', blockId: 'ben' },
  AGENCY: { actionType: 'AGENCY', agencyId: 'townway', actionTarget: 'ORGANIZATIONS' },
  SETTINGS: { actionType: 'SETTINGS', actionTarget: 'SETTINGS_NOTIFICATION' },
  EMAIL_ALIAS: { actionType: 'EMAIL_ALIAS', accountId: 'anna', email: 'anna@work.test', isPrimary: false },
  OAUTH2_REQUEST: {
    actionType: 'OAUTH2_REQUEST',
    state: 'sample',
    responseType: 'code',
    clientId: 'sample',
    redirectUrl: '/sample/client',
    scope: 'EMAIL PROFILE',
  },
};
/**
 * Keeps the order in which the entries are written above, which is also the order of the rows on
 * the overview page.
 */
export const sampleLinks: readonly HyperlinkAction[] = Object.values(links);
