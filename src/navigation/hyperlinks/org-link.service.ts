/*
 * Takes a link action that names an event and turns it into a navigation, with checks or follow-up
 * steps where a plain route is not enough. `open` picks the branch by `actionType`; simple targets
 * go straight to a route service, the others to a private method. Those methods build the
 * composite ids from the parts in the action and await their steps in order, so a rejected step
 * stops what follows. Event, menu and profile data come from the repositories, and the class keeps
 * no state between links. The recipient's address `to` matters just for the organisers' console,
 * where a refusal may have to name the right account.
 */
import { inject, Injectable, Injector } from '@angular/core';
import type { ActionOf, OrgAction } from '@core/hyperlinks/hyperlink.api';
import { ChatId } from '@core/ids/chat-id';
import { OrgCatalogId, OrgEventId, OrgPageId, OrgPostId, OrgProductId, OrgProfileId, OrgVendorId } from '@core/ids/org-ids';
import { completeOrLatest } from '@core/requests/complete-or-latest';
import { UserError } from '@core/requests/refusal';
import { AccountJwt } from '@core/session/jwt';
import { LoginService } from '@core/session/login.service';
import { EnrollmentService } from '@repositories/enrollment/enrollment.service';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { OrgMenuState } from '@repositories/organization/org-menu-state';
import { OrganizationService } from '@repositories/organization/organization.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { OrgAdminActionTarget } from '@ui-kit/help/org-admin-action-target.api';
import { OrgAdminHelpAnchorScrollService } from '@ui-kit/help/org-admin-help-anchor-scroll.service';
import { of } from 'rxjs';
import { AvailableOrgMenuService } from '../menu/available-org-menu.service';
import { InitialOrgMenuRouteService } from '../menu/initial-org-menu-route.service';
import { OrgMenuRouteService } from '../menu/org-menu-route.service';
import { OnboardLibRouteService } from '../onboarding/onboard-lib-route.service';
import { InboxLibRouteService } from '../screens/inbox-lib-route.service';
import { NewsLibRouteService } from '../screens/news-lib-route.service';
import { OrgAdminMenuLibRouteService } from '../screens/org-admin-menu-lib-route.service';
import { PageLibRouteService } from '../screens/page-lib-route.service';
import { PairFinderLibRouteService } from '../screens/pair-finder-lib-route.service';
import { ParticipantLibRouteService } from '../screens/participant-lib-route.service';
import { ProductLibRouteService } from '../screens/product-lib-route.service';
import { ProgramLibRouteService } from '../screens/program-lib-route.service';
import { VendorLibRouteService } from '../screens/vendor-lib-route.service';
import type { OrgAdminMenuItem } from '../states/org-admin-menu-item';
import { SessionLinkService } from './session-link.service';
import { SPEAKER_RATING_DIALOG } from './speaker-rating-dialog';
import { VIDEO_ROOM_CALL } from './video-room-call';

/** Opens links to something in an event. */
@Injectable({ providedIn: 'root' })
export class OrgLinkService {
  private readonly login = inject(LoginService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly enrollments = inject(EnrollmentService);
  private readonly organizations = inject(OrganizationService);
  private readonly profiles = inject(OrgProfileService);
  private readonly injector = inject(Injector);
  private readonly scroll = inject(OrgAdminHelpAnchorScrollService);
  private readonly sessionLinks = inject(SessionLinkService);
  private readonly speakerRating = inject(SPEAKER_RATING_DIALOG);
  private readonly callInVideoRoom = inject(VIDEO_ROOM_CALL);

  private readonly availableMenu = inject(AvailableOrgMenuService);
  private readonly initialMenu = inject(InitialOrgMenuRouteService);
  private readonly menu = inject(OrgMenuRouteService);
  private readonly onboarding = inject(OnboardLibRouteService);
  private readonly inbox = inject(InboxLibRouteService);
  private readonly news = inject(NewsLibRouteService);
  private readonly admin = inject(OrgAdminMenuLibRouteService);
  private readonly pages = inject(PageLibRouteService);
  private readonly pairFinder = inject(PairFinderLibRouteService);
  private readonly participants = inject(ParticipantLibRouteService);
  private readonly products = inject(ProductLibRouteService);
  private readonly program = inject(ProgramLibRouteService);
  private readonly vendors = inject(VendorLibRouteService);

  /** `to` is the address that got the link. */
  async open(action: OrgAction, to?: string): Promise<void> {
    const { orgId } = action;
    switch (action.actionType) {
      case 'ORG':
        return this.openEvent(action, to);
      case 'ORG_ADMIN':
        // Awaited before the scroll, since the anchor belongs to the console screen that this
        // opens. `ORG_NAME` is found under `ORG_SETTINGS`; whatever other target comes in falls to
        // `ASSETS`, so a new target from another menu item needs its own case here.
        await this.openConsole(orgId, action.actionTarget === 'ORG_NAME' ? 'ORG_SETTINGS' : 'ASSETS', to);
        return this.scroll.scrollTo(OrgAdminActionTarget.getValue(action.actionTarget));
      case 'ORG_PROFILE':
        return this.openParticipant(action);
      case 'VIDEO_ROOM':
        return this.openVideoRoom(action);
      case 'LECTURE':
        return this.openSession(action);
      case 'VENDOR':
        return this.openExhibitor(action);
      case 'PAGE': {
        const { pageMenuId, pageId } = action;
        // Without a `pageId` the link means the whole list. `pageMenuId` goes along in both cases.
        return pageId ? this.pages.gotoDetail(OrgPageId.make(orgId, pageId), pageMenuId) : this.pages.gotoList(orgId, pageMenuId);
      }
      case 'PRODUCT': {
        const { catalogId, productId } = action;
        // A product's id is made of event, catalog and product together, so `catalogId` is needed
        // in both cases, while a missing `productId` leads to the catalog's list.
        if (productId) return this.products.gotoDetail(OrgProductId.make(orgId, catalogId, productId));
        return this.products.gotoList(OrgCatalogId.make(orgId, catalogId));
      }
      case 'POST':
        return this.news.gotoDetail(OrgPostId.make(orgId, action.postId));
    }
  }

  private async openEvent({ orgId, actionTarget }: ActionOf<'ORG'>, to?: string): Promise<void> {
    // These three targets have routes of their own and return before the menu is asked. What
    // remains is taken to be a tab of the event's menu.
    if (actionTarget === 'START') return this.initialMenu.goto(orgId);
    if (actionTarget === 'ADMIN') return this.openConsole(orgId, 'GENERAL', to);
    if (actionTarget === 'ONBOARD') return this.onboarding.gotoStartOrganization(orgId);
    // The one target whose name differs from its tab: `POSTS` is looked up as `POST`, the others
    // under their own name.
    const tab = OrgMenuState.getValue(actionTarget === 'POSTS' ? 'POST' : actionTarget);
    // A menu that is still loading could lack a tab that is enabled, and the user would be told
    // wrongly that the page is not there. If no menu comes at all, `item` stays undefined and the
    // same error is thrown.
    const menu = await completeOrLatest(this.availableMenu.enabledOrgMenuFor(of(orgId)), ({ isLoading }) => !isLoading);
    // If several items show the same tab, the first in the menu's order is opened.
    const item = menu?.array.find(({ networkMenu }) => networkMenu.orgMenu === tab);
    if (!item) throw new UserError($localize`:@@hyperlink.not_in_menu:This page is not available in this event.`);
    return this.menu.gotoNetworkMenu(item.networkMenu);
  }

  /**
   * Somebody who has just become an organiser is none in the event's record that the device has. The console itself tells the others why it
   * stays closed, unless the link is for another account.
   */
  private async openConsole(orgId: string, item: OrgAdminMenuItem, to?: string): Promise<void> {
    const event = await completeOrLatest(this.organizations.organizationModel(orgId, true), (it) => !!it && !it.meta.isFromCache);
    // True just for an event that was found, is neither of the two special kinds, and is run
    // neither by this user nor by an admin login. A missing event counts as not closed, so the
    // owner check is skipped and the console opens.
    const isClosed = !!event && !event.isSpecialNetwork() && !event.isSpecialExists() && !event.iAmAdmin && !this.login.isAdmin();
    // `checkOwner` throws if `to` belongs to another account, and the console is then not opened.
    // If the address is the user's own, it returns and the console gives its explanation.
    if (isClosed && to) await this.sessionLinks.checkOwner(to);
    return this.admin.gotoAdmin(orgId, item);
  }

  private async openParticipant({ orgId, profileId, actionTarget }: ActionOf<'ORG_PROFILE'>): Promise<void> {
    // Returns early: a chat needs neither the event's id nor the participant's page.
    if (actionTarget === 'CHAT') return this.inbox.gotoChat(this.chatWith(profileId));
    const id = OrgProfileId.make(orgId, profileId);
    await this.participants.gotoDetail(id);
    // Goes on from the participant's page, which has been opened by now. Targets other than `CHAT`
    // and `SPOT` end on that page.
    if (actionTarget === 'SPOT') await this.pairFinder.gotoMostAppropriatePairFinderCreate(id);
  }

  /** Admins who do not take part in the event see nothing of it but the form of their page. */
  private async openExhibitor({ orgId, vendorId, actionTarget }: ActionOf<'VENDOR'>): Promise<void> {
    const { jwt } = this.login;
    // The comparison with `false` is deliberate: an answer that is not known yet must not pass for
    // "takes no part", and then the ordinary page opens. The `instanceof` test also makes
    // `accountId` readable on the token.
    if (actionTarget === 'EDIT' && jwt instanceof AccountJwt && (await this.profiles.ownProfileSoon(orgId)) === false) {
      // Loaded on demand, as few links need it. `inject()` does not work after an `await`, hence
      // the injector kept in a field.
      const { FormHomeLibRouteService } = await import('../screens/form-home-lib-route.service');
      return this.injector.get(FormHomeLibRouteService).formInitialRoute(orgId, jwt.accountId);
    }
    return this.vendors.gotoDetailWithGuessedRole(OrgVendorId.make(orgId, vendorId));
  }

  /** Shows whose room it is, behind the call. */
  private async openVideoRoom({ orgId, profileId, videoRoomId }: ActionOf<'VIDEO_ROOM'>): Promise<void> {
    // One chat id serves both steps, so that the profile on the screen and the person called are
    // the same.
    const chatId = this.chatWith(profileId);
    await this.inbox.gotoProfile(chatId);
    await this.callInVideoRoom(chatId, { orgProfileId: OrgProfileId.make(orgId, profileId), videoRoomId });
  }

  /** Shows the session first, so that the user sees it even if no seat is available. */
  private async openSession({ orgId, eventId, actionTarget }: ActionOf<'LECTURE'>): Promise<void> {
    const id = OrgEventId.make(orgId, eventId);
    // Enrolling goes by the session's chat id, while the route and the rating dialog take the
    // event id. Both come from the same `id`.
    const chatId = ChatId.fromOrgEventId(id);
    await this.program.gotoDetail(id);
    // At most one of these three conditions holds. For other targets the session's page is all
    // that opens.
    if (actionTarget === 'ENROLL') await this.errors.follow(this.enrollments.enroll(chatId, true));
    if (actionTarget === 'UNENROLL') await this.errors.follow(this.enrollments.unenroll(chatId));
    if (actionTarget === 'RATE_SPEAKERS') await this.speakerRating.open(id);
  }

  /**
   * Finds the chat with a participant, or the user's chat with themselves. With own profile `p1`
   * and account `a1`, a link to `p2` gives the chat of `p1` and `p2`, and a link to `p1` gives the
   * pair `a1`, `a1`. Needs a login that has both ids: the `!` merely quiets the compiler and
   * checks nothing at run time.
   */
  private chatWith(profileId: string): ChatId {
    const [own, accountId] = [this.login.profileId()!, this.login.accountId()!];
    return profileId === own ? ChatId.fromPairId(accountId, accountId) : ChatId.fromProfileId(own, profileId);
  }
}
