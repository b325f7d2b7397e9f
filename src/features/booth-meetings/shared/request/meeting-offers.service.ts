/*
 * Brings together the exhibitor, the event, the user's standing in it and their meetings, and
 * works out which kinds the user may book. For a user with an account, a first subscriber to
 * offers drops the earlier search for free times and starts read, which waits until everything has
 * loaded. Further subscribers share that result, and after the last one leaves, the next starts
 * afresh.
 */
import { inject, Injectable } from '@angular/core';
import type { OrgVendorId } from '@core/ids/org-ids';
import { LoginService } from '@core/session/login.service';
import { memoizeSelector } from '@core/store/memoize-selector';
import { StatusArray } from '@core/store/status-array';
import { isSameArray } from '@core/values/same-array';
import { ViewerService } from '@features/participants/shared/contact/viewer.service';
import type { BoothEventType } from '@repositories/event/event-booth.api';
import { type EventModel, EventService } from '@repositories/event/event.service';
import { isBooth } from '@repositories/event/meeting-status';
import { FilofaxService } from '@repositories/filofax/filofax.service';
import { ownModels } from '@repositories/filofax/own-models';
import { PairFinderService } from '@repositories/finder/pair-finder.service';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import { isBoothMeetingOffered } from '@repositories/vendor/is-booth-meeting-offered';
import { type VendorModel, VendorService } from '@repositories/vendor/vendor.service';
import { combineLatest, defer, distinctUntilChanged, EMPTY, filter, map, type Observable, shareReplay } from 'rxjs';

/**
 * Is emitted complete or not at all, so readers need no loading state for its parts.
 */
export interface MeetingOffers {
  readonly vendor: VendorModel;
  readonly organization: OrganizationModel;
  /** The kinds of meetings that the event lets the user book with the exhibitor. */
  readonly kinds: readonly BoothEventType[];
  /** The user's own meetings with the exhibitor. */
  readonly own: readonly EventModel[];
}

/** What the user can book with an exhibitor, and has booked. */
@Injectable({ providedIn: 'root' })
export class MeetingOffersService {
  private readonly vendors = inject(VendorService);
  private readonly viewers = inject(ViewerService);
  private readonly events = inject(EventService);
  private readonly filofax = inject(FilofaxService);
  private readonly finder = inject(PairFinderService);
  private readonly login = inject(LoginService);

  /** Never emits for users without an account. Several places on a page share it. Each visit searches the free times again. */
  readonly offers = memoizeSelector({ nargs: 1, arg: 'object', limit: 1 }, (orgVendorId: OrgVendorId) =>
    defer(() => {
      if (!this.login.accountId()) return EMPTY;
      // Sits inside defer, before the shared replay, so it runs once for all the places on a page.
      // Otherwise each new subscriber would throw away the search that the others are using.
      this.finder.dropBooth(orgVendorId);
      return this.read(orgVendorId);
    }).pipe(shareReplay({ bufferSize: 1, refCount: true })),
  );

  private read(orgVendorId: OrgVendorId): Observable<MeetingOffers> {
    return combineLatest([
      this.vendors.vendorModel(orgVendorId, true),
      this.viewers.viewer(orgVendorId.orgId),
      this.ownMeetings(orgVendorId),
    ]).pipe(
      map(([vendor, { organization, own: profile, anon }, own]) => {
        // Undefined is filtered out below, so subscribers wait. An empty array of own meetings is
        // truthy and passes: having booked nothing is a valid result.
        if (!vendor?.isNormal() || !organization?.isNormal() || !own) return undefined;
        // Compares with false, because anon may still be unknown. Admins of the event count even
        // without a profile in it.
        const isParticipant = anon === false && (!!profile?.isNormal() || organization.iAmAdmin);
        const { eventBoothConfig, eventPhoneBoothConfig } = organization;
        // Others get no kinds, but the offers are still emitted with the meetings they have.
        const configs = isParticipant ? ([eventBoothConfig, eventPhoneBoothConfig] as const) : [];
        // Each kind is checked against its own settings. On-site meetings come before video calls,
        // as in the line above.
        const kinds = configs.filter((it) => isBoothMeetingOffered(vendor, it)).map(({ eventType }) => eventType as BoothEventType);
        return { vendor, organization, kinds, own };
      }),
      filter((offers) => !!offers),
    );
  }

  /** Undefined while they load. */
  private ownMeetings(orgVendorId: OrgVendorId): Observable<readonly EventModel[] | undefined> {
    const accountId = this.login.accountId();
    // A new booking is in the store before it is in the address book.
    const ids = combineLatest([this.filofax.events, this.events.nonRejectedMeetings]).pipe(
      map(([{ array, status }, held]) => new StatusArray([...new Set([...array, ...held.map(({ eventId }) => eventId)])], status)),
      distinctUntilChanged((a, b) => a.status === b.status && isSameArray(a.array, b.array)),
    );
    // Takes the user's events of every sort and keeps the booth meetings they booked themselves
    // with this exhibitor; one in which they are merely staff is left out. The exhibitor's id is
    // compared by reference, so it has to be the same instance.
    return ownModels(ids, (all) => this.events.eventModelArray(all, true)).pipe(
      map(({ array, isLoading }) =>
        isLoading ? undefined : array.filter((it) => it.orgVendorId === orgVendorId && isBooth(it) && it.creator === accountId),
      ),
    );
  }
}
