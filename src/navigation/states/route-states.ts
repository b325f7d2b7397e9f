/*
 * Declares the concrete kinds of screen by pairing a conversion between arguments and URL
 * parameters with the tabs and chat that follow from those parameters. The base classes come from
 * `routeState` or `orgRouteState`; an instance adds only a name and its own configuration. The
 * order of the keys given to `plainArguments` is the order of the screen's arguments, so changing
 * it changes the signature of `params` and `args`.
 */
import { ChatId } from '@core/ids/chat-id';
import { OrgEventId, OrgPostId, OrgVendorId } from '@core/ids/org-ids';
import { OrgMenuState } from '@repositories/organization/org-menu-state';
import { MapRouteQueryParam } from './map-route';
import { AgencyNetworkMenuState, type NetworkMenuState } from './network-menu-state';
import { NetworkState } from './route-enums';
import { orgRouteState, plainArguments, routeState } from './route-kind';

const { ADMIN, INFO, LECTURES, MAP, PARTICIPANTS, PRODUCT, PROPOSALS, SPONSORS, VENDORS, VIP_SPOT } = OrgMenuState;

const orgChat = (p: { orgId: string }) => ChatId.fromOrgId(p.orgId);
const lectureChat = (p: { orgId: string; eventId: string }) => ChatId.fromOrgEventId(OrgEventId.make(p.orgId, p.eventId));

/**
 * Built on `routeState` without defaults, so it belongs to no network and asks for the LOGIN
 * scope, unlike the organisation's screens. The chat id travels as text and is parsed again on the
 * way back.
 */
export class ChatRouteState extends routeState(
  { params: (chatId: ChatId) => ({ chatId: `${chatId}` }), args: ({ chatId }) => [ChatId.parse(chatId)] },
  { chatId: ({ chatId }) => ChatId.parse(chatId) },
) {}

/**
 * Accepting all tabs does not promise a menu for each: `orgNetworkMenu` still returns undefined
 * for PRODUCT, INFO, MAP and UNCONFERENCE, whose extra ids are not among these parameters.
 */
export class OrgRouteState extends orgRouteState(plainArguments('orgId'), { tabs: OrgMenuState.values, chatId: orgChat }) {}

export class OrgEventRouteState extends orgRouteState(plainArguments('orgId', 'eventId'), { tabs: [LECTURES], chatId: lectureChat }) {}

/** `stringParam` is free text, such as "local". */
export class OrgEventParamRouteState extends orgRouteState(plainArguments('orgId', 'eventId', 'stringParam'), {
  tabs: [LECTURES],
  chatId: lectureChat,
}) {}

export class OrgVendorRouteState extends orgRouteState(plainArguments('orgId', 'vendorId'), {
  tabs: [SPONSORS, VENDORS, VIP_SPOT],
  chatId: (p) => ChatId.fromOrgVendorId(OrgVendorId.make(p.orgId, p.vendorId)),
}) {}

export class OrgPostRouteState extends orgRouteState(plainArguments('orgId', 'postId'), {
  tabs: OrgMenuState.values,
  chatId: (p) => ChatId.fromOrgPostId(OrgPostId.make(p.orgId, p.postId)),
}) {}

export class OrgProfileRouteState extends orgRouteState(plainArguments('orgId', 'profileId'), {
  tabs: [PARTICIPANTS],
  // The chat is between two profiles, the user's own and the one in the URL, so a user without a
  // profile gets none.
  chatId: (p, user) => (user.profileId ? ChatId.fromProfileId(user.profileId, p.profileId) : undefined),
}) {}

export class OrgCatalogRouteState extends orgRouteState(plainArguments('orgId', 'catalogId'), { tabs: [ADMIN, PRODUCT] }) {}

export class OrgProductRouteState extends orgRouteState(plainArguments('orgId', 'catalogId', 'productId'), {
  tabs: [PRODUCT],
}) {}

export class OrgProposalRouteState extends orgRouteState(plainArguments('orgId', 'proposalId'), { tabs: [PROPOSALS] }) {}

/**
 * `pageMenuId` alone selects the INFO menu; `pageId` has no part in it.
 */
export class OrgPageRouteState extends orgRouteState(plainArguments('orgId', 'pageMenuId', 'pageId'), { tabs: [INFO] }) {}

export class OrgMapLayerRouteState extends orgRouteState(
  {
    // The query text is written with the help of `orgId`, so `args` must hand the same
    // organisation to `fromQueryParam` to read it back.
    params: (orgId: string, mapLayerId: string, map: MapRouteQueryParam) => ({ orgId, mapLayerId, map: map.toQueryParam(orgId) }),
    args: (p) => [p.orgId, p.mapLayerId, MapRouteQueryParam.fromQueryParam(p.map, p.orgId)],
  },
  { tabs: [ADMIN, MAP] },
) {}

/** The URL always has an organisation segment; "none" means a screen of the whole agency. */
export class AgencyRouteState extends routeState(
  {
    // `params('ag')` gives `{ agencyId: 'ag', orgId: 'none' }`, and `args` turns that back into
    // `['ag', undefined]`. Both lines must use the same word.
    params: (agencyId: string, orgId?: string) => ({ agencyId, orgId: orgId ?? 'none' }),
    args: (p) => [p.agencyId, p.orgId === 'none' ? undefined : p.orgId],
  },
  { defaults: { networkState: NetworkState.AGENCY } },
) {
  /**
   * Replaces the inherited lookup, which goes by `orgMenuState` and the kind's tabs; an agency
   * screen selects its menu by `agencyMenuItem`.
   */
  override networkMenu(params: { agencyId: string; orgId: string }): NetworkMenuState | undefined {
    const { agencyMenuItem } = this.config;
    // Going through `args` keeps the placeholder "none" out of the menu. Without an item the
    // expression is undefined.
    return agencyMenuItem && new AgencyNetworkMenuState(...this.args(params), agencyMenuItem);
  }
}
