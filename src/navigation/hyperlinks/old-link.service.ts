/*
 * Turns an old address into an `OldLink`, which says how to open it, who may do so and what it
 * would change. `find` sends the links of e-mails to `wayTo`, which goes by their target, and
 * other addresses to `wayFrom`, which goes by the first part of the path. Nothing is loaded or
 * shown at that point, since the result holds functions that do their work when called. The caller
 * is expected to pass the link to `obstacle`, then to offer its `deed` if there is one, and
 * otherwise to call `open`.
 */
import { inject, Injectable, Injector } from '@angular/core';
import type { ActionOf } from '@core/hyperlinks/hyperlink.api';
import { ChatId } from '@core/ids/chat-id';
import { OrgProfileId } from '@core/ids/org-ids';
import { type EmailLink, emailLinkOf, linkOwner } from '@core/links/email-link';
import { completeOrLatest } from '@core/requests/complete-or-latest';
import { invalidLink, UserError } from '@core/requests/refusal';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { LoginService } from '@core/session/login.service';
import { ContactService } from '@repositories/contact/contact.service';
import { EventState } from '@repositories/event/event-readers';
import { EventService } from '@repositories/event/event.service';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { EventType } from '@repositories/organization/event-type';
import { OrganizationService } from '@repositories/organization/organization.service';
import { firstValueFrom } from 'rxjs';
import { LoginDependentHomeRouteService } from '../guards/login-dependent-home-route.service';
import { InitialOrgMenuRouteService } from '../menu/initial-org-menu-route.service';
import { OnboardLibRouteService } from '../onboarding/onboard-lib-route.service';
import { AgendaLibRouteService } from '../screens/agenda-lib-route.service';
import { CallLibRouteService } from '../screens/call-lib-route.service';
import { CreateEventLibRouteService } from '../screens/create-event-lib-route.service';
import { CreateGroupLibRouteService } from '../screens/create-group-lib-route.service';
import { lookUpEvent } from '../screens/event-lookup';
import { HomeLibRouteService } from '../screens/home-lib-route.service';
import { InboxLibRouteService } from '../screens/inbox-lib-route.service';
import { oAuthConsentScreens } from '../screens/oauth-consent-lib-route.service';
import { PairFinderLibRouteService } from '../screens/pair-finder-lib-route.service';
import { ParticipantLibRouteService } from '../screens/participant-lib-route.service';
import { ScreenService } from '../screens/screen.service';
import { SettingsLibRouteService } from '../screens/settings-lib-route.service';
import { OwnLinkService } from './own-link.service';

/** What a link changes. As anybody can write such a link, the user is asked first. */
export interface Deed {
  readonly question: string;
  readonly label: string;
  /**
   * Carries the change out, or starts the onboarding in the case of joining. It must be called
   * only after the user has agreed.
   */
  readonly run: () => Promise<unknown>;
}

/** A link of an older e-mail, or an address of an older version of the app. */
export interface OldLink {
  /** The parts of the link of an e-mail. */
  readonly emailLink?: EmailLink;
  /** The account that alone may open it. */
  readonly owner?: string;
  /** Who may open it: everybody, also guests of a meeting without an account of their own, or only those who are logged in. */
  readonly isFor: 'ALL' | 'GUESTS' | 'USERS';
  /** Undefined if nothing would change, or nobody can tell what. */
  readonly deed?: () => Promise<Deed | undefined>;
  /** Only shows a screen. */
  readonly open: () => Promise<unknown>;
}

/**
 * What a single target or path decides. `find` adds the rest, and without `isFor` the link is for
 * logged-in users only.
 */
type Way = Pick<OldLink, 'deed' | 'open'> & Partial<Pick<OldLink, 'isFor'>>;

/** The targets of links that are for everybody, whatever account they name. */
const withoutOwner: readonly string[] = ['JOIN_ORG', 'OAUTH2_REQUEST', 'WHITELABEL_LOGIN'];

/**
 * The keys are sent as the `actionTarget` of the answer, so `satisfies` checks them against the
 * real targets and still keeps `keyof typeof answers` down to the ones listed here.
 */
const answers = {
  RSVP_YES: {
    label: $localize`:@@agenda_lib.detail.action.accept:Accept`,
    // The `:name:` after the expression names the placeholder for translations and is not shown.
    question: (name: string) => $localize`:@@old_link.accept:Accept the invitation to “${name}:name:”?`,
  },
  RSVP_MAYBE: {
    label: $localize`:@@agenda_lib.detail.action.maybe:Maybe`,
    question: (name: string) => $localize`:@@old_link.maybe:Answer “Maybe” to the invitation to “${name}:name:”?`,
  },
  RSVP_NO: {
    label: $localize`:@@agenda_lib.detail.action.decline:Decline`,
    question: (name: string) => $localize`:@@old_link.decline:Decline the invitation to “${name}:name:”?`,
  },
} satisfies Partial<Record<ActionOf<'EVENT'>['actionTarget'], object>>;

/** Knows where the links of older e-mails and of older versions of the app lead. */
@Injectable({ providedIn: 'root' })
export class OldLinkService {
  /**
   * Handed to `lookUpEvent`, which runs after an `await`, where `inject` cannot be used any more.
   */
  private readonly injector = inject(Injector);
  private readonly login = inject(LoginService);
  private readonly session = inject(AuthPersistenceService);
  private readonly contacts = inject(ContactService);
  private readonly events = inject(EventService);
  private readonly organizations = inject(OrganizationService);
  private readonly profiles = inject(OrgProfileService);
  private readonly ownLinks = inject(OwnLinkService);

  private readonly agenda = inject(AgendaLibRouteService);
  private readonly calls = inject(CallLibRouteService);
  private readonly creation = inject(CreateEventLibRouteService);
  private readonly finder = inject(PairFinderLibRouteService);
  private readonly groups = inject(CreateGroupLibRouteService);
  private readonly home = inject(LoginDependentHomeRouteService);
  private readonly inbox = inject(InboxLibRouteService);
  private readonly links = inject(HomeLibRouteService);
  private readonly onboarding = inject(OnboardLibRouteService);
  private readonly orgMenu = inject(InitialOrgMenuRouteService);
  private readonly participants = inject(ParticipantLibRouteService);
  private readonly screens = inject(ScreenService);
  private readonly settings = inject(SettingsLibRouteService);

  /** Undefined if the app has never had this address. Throws a `UserError` if the link of an e-mail makes no sense. */
  find(address: string): OldLink | undefined {
    const emailLink = emailLinkOf(address);
    if (!emailLink) {
      const way = this.wayFrom(address);
      // The default comes first, so that a way with its own `isFor` replaces it. These addresses
      // name no account, so there is no owner.
      return way && { isFor: 'USERS', ...way };
    }
    // Targets also occur in small letters: "/link/ada/login/" is the same as `LOGIN`.
    const target = emailLink.linkTarget.toUpperCase();
    // For the targets in `withoutOwner` the account in the link is ignored, so Ada can open
    // "/link/bea/JOIN_ORG/expo".
    const owner = withoutOwner.includes(target) ? undefined : linkOwner(emailLink);
    // Other targets need an owner: "/link/any/PAIR_CHAT/bea" gets no way and is refused below,
    // just like an unknown target or a missing id.
    const way = owner || withoutOwner.includes(target) ? this.wayTo(target, emailLink) : undefined;
    if (!way) throw new UserError(invalidLink);
    return { emailLink, isFor: 'USERS', owner, ...way };
  }

  /** Why the user cannot open the link; undefined for those who can. */
  obstacle({ owner, isFor }: Pick<OldLink, 'owner' | 'isFor'>): 'LOGIN' | 'OTHER_ACCOUNT' | undefined {
    if (isFor === 'ALL') return undefined;
    // Guests have no login of their own but can see a meeting, so links to meetings need the
    // weaker check.
    const mayOpen = isFor === 'GUESTS' ? this.login.canSeeAnyEvent() : this.login.isLoggedIn();
    // The owner is compared for guests, too: a guest with Ada's account cannot open a meeting in a
    // link for Bea.
    if (mayOpen && (!owner || owner === this.login.accountId())) return undefined;
    // "LOGIN" is only for those who have no login to lose. One that waits behind another session
    // counts as well, since logging in now would replace it.
    return this.login.isLoggedIn() || this.session.isLoginWaiting ? 'OTHER_ACCOUNT' : 'LOGIN';
  }

  /**
   * Has two steps: the targets in the first switch work without an id, those in the second are
   * reached only with one. Undefined makes `find` throw.
   */
  private wayTo(target: string, { linkId: id, conferenceCode }: EmailLink): Way | undefined {
    switch (target) {
      case 'HOME':
      case 'LOGIN':
        return { open: () => this.home.goHome() };
      case 'VIDEO_TEST':
        return { open: () => this.calls.gotoVideoTest() };
      case 'SUBSCRIPTION':
      case 'FREE_TRIAL':
      case 'EMAIL_VALID':
      case 'EMAIL_ALIAS':
        return { open: () => this.settings.gotoAccount() };
    }
    // "/link/ada/EVENT_CHAT/" ends here, as there is no chat to show without an id.
    if (!id) return undefined;
    switch (target) {
      case 'CHAT':
      case 'PAIR_CHAT':
      case 'PROFILE_CHAT':
      case 'GROUP_CHAT':
        // The chat is worked out on opening, not in `find`, because a pair chat contains the
        // account that is logged in by then. An unreadable chat id therefore also fails only at
        // that moment.
        return { open: () => this.inbox.gotoChat(this.chatOf(target, id)) };
      case 'BLOCK':
        return { deed: () => this.blocking(this.chatOf(target, id)), open: () => this.inbox.gotoChat(this.chatOf(target, id)) };
      case 'EVENT_CHAT':
        return { open: () => this.inbox.gotoChat(ChatId.fromEventId(id)) };
      case 'EVENT_RSVP_YES':
        // The spread keeps the link open to guests. Opening it shows the meeting and leaves the
        // answer to the deed.
        return { ...this.wayToMeeting(id), deed: () => this.answering(id, 'RSVP_YES') };
      case 'EVENT_RSVP_MAYBE':
        return { ...this.wayToMeeting(id), deed: () => this.answering(id, 'RSVP_MAYBE') };
      case 'EVENT_RSVP_NO':
        return { ...this.wayToMeeting(id), deed: () => this.answering(id, 'RSVP_NO') };
      case 'EVENT_ACTION':
      case 'EVENT_CANCEL':
      case 'EVENT_INVITATION':
      case 'EVENT_LEAVE':
      case 'EVENT_REJECT':
      case 'EVENT_RSVP':
      case 'EVENT_STATUS':
      case 'VIDEO_CALL':
        return this.wayToMeeting(id);
      // With "?conferenceCode=EXPO" the link becomes "/join/EXPO" and is open to all. Without a
      // code it needs a login, and the user is asked before joining.
      case 'JOIN_ORG':
      case 'JOIN_ORG_ACCOUNT':
        // Newcomers can use a join code, too.
        return conferenceCode
          ? { isFor: 'ALL', open: () => this.links.gotoHyperlinkAction(`/join/${encodeURIComponent(conferenceCode)}`) }
          : { deed: () => this.joining(id), open: () => this.join(id) };
      case 'OAUTH2_REQUEST':
        return { open: () => this.screens.open(oAuthConsentScreens.consent, id) };
      case 'WHITELABEL_LOGIN':
        return { isFor: 'ALL', open: () => this.screens.goTo('ngx-signin.whitelabel/login/:agencyId', { agencyId: id }) };
      default:
        return undefined;
    }
  }

  private wayFrom(address: string): Way | undefined {
    // "/mobile-accept-event-two/invitation/counter-days" loses its "mobile-" and splits into "",
    // "accept-event-two", "invitation" and "counter-days". The name is thus the second part, the
    // id the third, and `others` holds the rest. Splitting at "?" as well keeps a query from
    // sticking to the id.
    const [, name, id = '', ...others] = address.replace(/^\/mobile-/, '/').split(/[/?]/);
    switch (name) {
      case 'accept-event':
      case 'accept-event-two':
      case 'rsvp':
      case 'select-time':
      case 'add-event-member':
        if (!id) return undefined;
        // An address such as ".../counter-days" asks for a counterproposal; without that part only
        // the meeting is shown.
        return others[0]?.startsWith('counter') ? this.wayToEdit(id, 'COUNTER') : this.wayToMeeting(id);
      case 'modify-ballot':
        return id ? this.wayToEdit(id, 'OPTIONS') : undefined;
      case 'modify-event-time':
        return id ? this.wayToEdit(id, 'PERIOD') : undefined;
      case 'add-group-member':
        return id ? { open: () => this.changeMembers(id) } : undefined;
      case 'create-event':
      case 'create-subevent':
        // The id may be empty or no chat at all; `create` copes with both.
        return { open: () => this.create(EventType.GENERIC, id) };
      case 'create-videocall':
      case 'create-subevent-videocall':
        return { open: () => this.create(EventType.VIDEOCALL, id) };
      case 'finder': {
        // In "/finder/org/expo/pid/bea/for/SPOT/time" the word "org" has been taken as the id, so
        // `others` starts with "expo". The gaps skip "pid" and "for", which leaves "expo", "bea"
        // and "SPOT". The type may be missing, the other two may not.
        const [orgId, , profileId, , eventType] = others;
        return orgId && profileId ? { open: () => this.findTime(OrgProfileId.make(orgId, profileId), eventType) } : undefined;
      }
      case 'account.html':
        return { open: () => this.settings.gotoBugReport() };
      default:
        return undefined;
    }
  }

  /** Its page also offers to answer, to add people, to leave and to cancel. */
  private wayToMeeting(eventId: string): Way {
    return { isFor: 'GUESTS', open: () => this.agenda.gotoDetail(eventId) };
  }

  /** Over the meeting's page, which shows alone to those who cannot change that, or not any more. */
  private wayToEdit(eventId: string, mode: 'PERIOD' | 'OPTIONS' | 'COUNTER'): Way {
    const open = async () => {
      // Shown before the lookup, so that the dialog has its screen below it and the user is
      // already in the right place if there is nothing to edit.
      await this.agenda.gotoDetail(eventId);
      const { event, isPollRunning } = await lookUpEvent(this.injector, eventId);
      // Guests get this far, as the link is open to them, but they are not offered any editing.
      if (!event || !this.login.isLoggedIn()) return;
      // A counterproposal is for the one who was invited, in a meeting of exactly two. The other
      // modes need an admin, and `OPTIONS` a running poll besides: an admin of a meeting without
      // one gets the dialog for `PERIOD` but not for `OPTIONS`.
      const canEdit =
        mode === 'COUNTER' ? !event.iAmCreator && event.rsvp.size === 2 : event.iAmAdmin && (mode === 'PERIOD' || isPollRunning);
      if (canEdit) await this.agenda.gotoMobileEdit(eventId, mode);
    };
    // Takes over `isFor` from the plain way to the meeting and replaces only its `open`, hence the
    // order.
    return { ...this.wayToMeeting(eventId), open };
  }

  /**
   * Only prepares the question, for which it has to load the name of the meeting. The answer is
   * sent by `run`.
   */
  private async answering(eventId: string, actionTarget: keyof typeof answers): Promise<Deed | undefined> {
    const event = await completeOrLatest(this.events.eventModel(eventId, true), (it) => !!it);
    const { label, question } = answers[actionTarget];
    const run = () => this.ownLinks.open({ actionType: 'EVENT', eventId, actionTarget }, '');
    // A meeting that is cancelled, over or not normal can no longer be answered. The link then has
    // no deed, and only its page is left to show.
    if (!event?.isNormal() || event.eventState === EventState.CANCELED || event.eventState === EventState.PAST) return undefined;
    return { question: question(event.name), label, run };
  }

  private async blocking(chatId: ChatId): Promise<Deed | undefined> {
    // The other side of the chat: for "PAIR-ada-bea" opened by Ada that is "bea".
    const blockId = chatId.remoteId(this.login.accountId() ?? '');
    const contact = await completeOrLatest(this.contacts.contactModel(blockId, true), (it) => !!it);
    const name = contact?.isNormal() && contact.nameOrEmail;
    // Without a name the user could not tell who would be blocked, so nothing is asked.
    if (!name) return undefined;
    return {
      question: $localize`:@@old_link.block:Block ${name}:name:? This person cannot write to you any more.`,
      label: $localize`:@@chat_lib.spam.block.submit:Block`,
      run: () => this.ownLinks.open({ actionType: 'BLOCK', blockId }, ''),
    };
  }

  /** Links name the chat itself, or only the person or the group. */
  private chatOf(target: string, id: string): ChatId {
    try {
      // A prefix in capitals marks a whole chat id: "PAIR-ada-bea" is parsed, while "bea" alone is
      // the other person and goes on below. `CHAT` links are parsed in any case.
      if (target === 'CHAT' || /^[A-Z_]+-/.test(id)) return ChatId.parse(id);
    } catch {
      throw new UserError(invalidLink);
    }
    if (target === 'GROUP_CHAT') return ChatId.fromGroupId(id);
    // Profile chats connect profiles, the remaining ones accounts: for Ada, "bea" becomes
    // "PROFILE-ada-bea" or "PAIR-ada-bea". `BLOCK` links also end here when they name just the
    // person.
    return target === 'PROFILE_CHAT'
      ? ChatId.fromProfileId(this.login.profileId() ?? '', id)
      : ChatId.fromPairId(this.login.accountId() ?? '', id);
  }

  /** Whom the event has nothing to ask is in it at once. */
  private async joining(orgId: string): Promise<Deed | undefined> {
    if (await this.isParticipant(orgId)) return undefined;
    const event = await firstValueFrom(this.organizations.authorized({ orgId }));
    // The question needs the name of the event, so a refused request or a missing organization
    // leaves nothing to ask.
    if (!event.success || !event.organization) return undefined;
    return {
      question: $localize`:@@access.email.title:Join ${event.organization.name}:event:`,
      label: $localize`:@@onboard_lib.step_buttons.done_label:Get started`,
      // `join` checks the participation again, so somebody who has joined in the meantime gets
      // into the event instead of the onboarding.
      run: () => this.join(orgId),
    };
  }

  private async join(orgId: string): Promise<void> {
    return (await this.isParticipant(orgId)) ? this.orgMenu.goto(orgId) : this.onboarding.gotoStartJoinOrgAuth(orgId, { orgId });
  }

  /** While that is not known, nobody is asked to join: the event itself says who needs to. */
  private async isParticipant(orgId: string): Promise<boolean> {
    const profile = await this.profiles.ownProfileSoon(orgId);
    // Undefined means not known yet and counts as taking part. A missing profile does not, nor
    // does one whose first run is unfinished, so those users still get to the onboarding.
    return profile === undefined || (profile && !profile.isFirstRun);
  }

  /** Dialogs open over the screen that they belong to. */
  private async create(eventType: EventType, id: string): Promise<void> {
    // Only an id with a hyphen is a chat, as in "/create-subevent/PAIR-ada-bea/time". In
    // "/create-event/time" the id is "time", so the dialog opens over the home screen and gets no
    // chat.
    const chatId = id.includes('-') ? this.chatOf('CHAT', id) : undefined;
    await (chatId ? this.inbox.gotoChat(chatId) : this.home.goHome());
    return this.creation.gotoCreateEventGeneric(chatId, eventType);
  }

  /**
   * The profile needs the chat id, "GROUP-walkers", but the list of members takes the bare id
   * "walkers".
   */
  private async changeMembers(groupId: string): Promise<void> {
    await this.inbox.gotoProfile(ChatId.fromGroupId(groupId));
    return this.groups.gotoEditList(groupId);
  }

  private async findTime(id: OrgProfileId, eventType?: string): Promise<void> {
    await this.participants.gotoDetail(id);
    // A missing or unknown type becomes undefined instead of failing, and the finder then picks
    // the kind of meeting itself.
    const type = EventType.fromJsonOr(eventType, undefined);
    return type ? this.finder.gotoPairFinderCreate(id, type) : this.finder.gotoMostAppropriatePairFinderCreate(id);
  }
}
