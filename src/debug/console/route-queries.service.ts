/*
 * Derives ids and meeting options from what the menu knows about the current route, and falls back
 * on the forms opened last for some of them. Getters need their answer at once and read streams
 * with `held`, while the searches wait with `firstValueFrom`. `required` turns a gap into an error
 * with a readable message, and `attempt` turns such an error back into undefined where another
 * source is still to be tried.
 */
import { inject, Injectable } from '@angular/core';
import { type ChatId, ChatType } from '@core/ids/chat-id';
import { AgencyOrgId, OrgProfileId, type OrgSpotId } from '@core/ids/org-ids';
import { log } from '@core/log/logger';
import { LoginService } from '@core/session/login.service';
import { MenuService } from '@navigation/menu/menu.service';
import { ChatService } from '@repositories/chat/chat.service';
import { ProfileIdResolverService } from '@repositories/contact/profile-id-resolver.service';
import { EventService } from '@repositories/event/event.service';
import { type PairFinderQuery, type PairFinderResult, PairFinderService } from '@repositories/finder/pair-finder.service';
import { EventType } from '@repositories/organization/event-type';
import { SpotService } from '@repositories/spot/spot.service';
import { VendorService } from '@repositories/vendor/vendor.service';
import { filter, firstValueFrom, type Observable } from 'rxjs';
import { OpenedRecords } from './opened-records';

/** Answers questions about the screen that is open. What cannot be answered throws. */
@Injectable({ providedIn: 'root' })
export class RouteQueriesService {
  private readonly chats = inject(ChatService);
  private readonly events = inject(EventService);
  private readonly finder = inject(PairFinderService);
  private readonly login = inject(LoginService);
  private readonly menu = inject(MenuService);
  private readonly opened = inject(OpenedRecords);
  private readonly profileIds = inject(ProfileIdResolverService);
  private readonly spots = inject(SpotService);
  private readonly vendors = inject(VendorService);

  /** The other account of the chat. */
  get remoteId(): string {
    return required(this.accountOf(this.chatId), 'State does not have account ID');
  }

  /** The other profile of the chat, else that of the form which was opened last. */
  get remoteProfileId(): string {
    const { chatId } = this;
    if (chatId.chatType === ChatType.PROFILE) return chatId.remoteProfileId(this.login.profileId() ?? '');
    // `remoteId` throws if the chat yields no account, and `attempt` keeps that from ending the
    // search before the form is tried.
    const profileId =
      attempt(() => held(this.profileIds.profileId(this.remoteId, true))) ?? attempt(() => this.opened.orgProfileId.profileId);
    return required(profileId, 'State does not have profile ID');
  }

  /** Else that of the form which was opened last. */
  get agencyOrgId(): AgencyOrgId {
    // The pair is taken from one source as a whole. If the route has the agency `townway` but no
    // organisation, both ids come from the form, so that they cannot belong to different records.
    const [agencyId, orgId] = [held(this.menu.agencyId), held(this.menu.orgId)];
    if (agencyId && orgId) return AgencyOrgId.make(agencyId, orgId);
    log.debug('no agency org id in route data');
    const opened = attempt(() => this.opened.agencyOrgId);
    if (!opened) log.debug('no agency org id in overlay data');
    return required(opened, 'cannot determine agency org id');
  }

  /** Where the user can meet the participant on the screen in their first free time. */
  async findSpots(): Promise<readonly OrgSpotId[] | undefined> {
    const orgProfileId = required(held(this.menu.orgProfileId), 'route does not define a participant');
    const found = await this.find({ eventType: EventType.SPOT, orgProfileId, dedicated: false });
    // An answer without a result and one with an empty list of periods end here alike.
    const period = required(found?.available.periods[0], 'no available time');
    const { orgId } = orgProfileId;
    const own = OrgProfileId.make(orgId, this.login.profileId() ?? '');
    return firstValueFrom(this.spots.find(orgId, period, [orgProfileId, own]));
  }

  /** When the user can have a video call with the first contact of the exhibitor on the screen. */
  get vip(): Promise<PairFinderResult | undefined> {
    return this.findVip();
  }

  /**
   * A getter cannot be `async`, so the work is done here. Each read of `vip` starts a new search.
   */
  private async findVip(): Promise<PairFinderResult | undefined> {
    const orgId = required(held(this.menu.orgId), 'no current org');
    const orgVendorId = required(held(this.menu.orgVendorId), 'vendor not defined');
    // Empty emissions are skipped until the vendor is there. If it never comes and the stream
    // stays open, the promise remains pending.
    const vendor = await firstValueFrom(this.vendors.vendorModel(orgVendorId, true).pipe(filter((it) => !!it)));
    const orgProfileId = OrgProfileId.make(orgId, required(vendor.staff[0], 'no vendor contact person'));
    return this.find({ eventType: EventType.PHONE_VIP_SPOT, orgProfileId, vendorId: orgVendorId.vendorId });
  }

  /**
   * A chat between profiles ends in the default branch, so `remoteId` throws for it. The same
   * happens for a group or an event whose model is not emitted at once.
   */
  private accountOf(chatId: ChatId): string | undefined {
    switch (chatId.chatType) {
      case ChatType.PAIR:
        return chatId.remoteId(this.login.accountId() ?? '');
      case ChatType.GROUP:
        return held(this.chats.chatModel(chatId, false))?.members[0];
      case ChatType.EVENT:
        return held(this.events.eventModel(chatId.eventId(), false))?.creator;
      default:
        return undefined;
    }
  }

  private get chatId() {
    return required(held(this.menu.chatId), 'route does not define chat');
  }

  private async find(query: PairFinderQuery): Promise<PairFinderResult | undefined> {
    // Other states are passed over as not final. An error has to count as an answer, or the
    // promise would go on waiting after a failed search.
    const answered = this.finder.availablePair(query, true).pipe(filter(({ status }) => status === 'SUCCESS' || status === 'ERROR'));
    return (await firstValueFrom(answered)).result;
  }
}

/** What a stream emits at once. */
function held<T>(stream: Observable<T>): T | undefined {
  let value: T | undefined;
  // Works because a stream that already has a value emits it during `subscribe`. If it emits 1 and
  // 2 at once, the result is 2; whatever comes later is missed.
  stream.subscribe((it) => (value = it)).unsubscribe();
  return value;
}

function required<T>(value: T | undefined, message: string): T {
  // Only undefined is refused; null and 0 would pass.
  if (value === undefined) throw new Error(message);
  return value;
}

/** Undefined if it throws. */
function attempt<T>(read: () => T): T | undefined {
  // Catches synchronous errors only: a promise returned by `read` would still reject at the
  // caller.
  try {
    return read();
  } catch {
    return undefined;
  }
}
