/*
 * Turns "this is on screen now" streams into timed view events and pushes them to the analytics
 * queue. Each track method maps an id to a view, and a shared map holds one running event per
 * view, however many places show it. A view is reported when its last place goes away, and in
 * slices on every periodic flush or visibility change. Each slice starts where the previous one
 * ended, so no time is counted twice.
 */
import { inject, Injectable } from '@angular/core';
import { BehaviorSubject, map, merge, type Observable } from 'rxjs';
import { BrowserTabVisibilityService } from '../config/browser-tab-visibility.service';
import type { OrgAnalyticsId, OrgEventId, OrgPageId, OrgProductId, OrgProfileId, OrgVendorId } from '../ids/org-ids';
import type { ViewJson } from './analytics.api';
import { AnalyticsService } from './analytics.service';
import { ViewEvent } from './view-event';

/**
 * The state is part of the view's key, so a lecture that changes its state while on screen ends
 * one view and begins another.
 */
export interface LectureViewId {
  readonly orgEventId: OrgEventId;
  readonly eventState: `EventState.${string}`;
}

/**
 * An entry is in the map only while subscriptions is at least 1.
 */
export interface TrackedView {
  /** The part that has not been reported yet. */
  readonly event: ViewEvent;
  /** In how many places it is shown; it counts once. */
  readonly subscriptions: number;
}

/** The id of what a screen shows, or undefined; completes when the screen is destroyed. */
type Shown<Id> = Observable<Id | undefined>;

/**
 * Measures how long the user looks at something; the time in which the tab is hidden does not count.
 * `viewAnalytics.trackVendor(orgVendorId.pipe(takeUntilDestroyed()))`
 */
@Injectable({ providedIn: 'root' })
export class ViewAnalyticsService {
  private readonly analytics = inject(AnalyticsService);
  private readonly tab = inject(BrowserTabVisibilityService);
  private readonly views = new BehaviorSubject(new Map<string, TrackedView>());
  /**
   * Tells whether the stretch now ending was visible. It lags behind the tab on purpose: a report
   * made on a visibility change needs the state before that change.
   */
  private isCounting = this.tab.isVisible;

  /**
   * Copies the map, because the service goes on changing the same instance.
   */
  readonly debug: Observable<ReadonlyMap<string, TrackedView>> = this.views.pipe(map((views) => new Map(views)));

  /** To be called once, at the start: adds the views in progress to every batch. */
  startPeriodicFlush(): void {
    merge(this.analytics.periodicFlushNotification, this.tab.isVisibleObs).subscribe(() => {
      // Setting a key that is already present adds no entry, so the loop over the same map ends.
      for (const [key, { event, subscriptions }] of this.views.value) this.set(key, { event: this.report(event), subscriptions });
      // Must come after the loop. On hiding, the visible stretch is still pushed; on showing, the
      // hidden stretch is dropped, and the events have already restarted from now.
      this.isCounting = this.tab.isVisible;
    });
  }

  trackLecture(shown: Shown<LectureViewId>): void {
    this.track(shown, ({ orgEventId: { orgId, eventId }, eventState }) => ({
      type: 'AppLecture',
      orgId,
      eventId,
      eventState: eventState.replace('EventState.', ''),
    }));
  }

  trackMediaGallery(shown: Shown<OrgAnalyticsId>): void {
    this.track(shown, ({ orgId, analyticsId }) => ({ type: 'AppMediaGallery', orgId, analyticsId }));
  }

  trackPage(shown: Shown<OrgPageId>): void {
    this.track(shown, ({ orgId, pageId }) => ({ type: 'AppPage', orgId, pageId }));
  }

  trackProduct(shown: Shown<OrgProductId>): void {
    this.track(shown, ({ orgId, catalogId, productId }) => ({ type: 'AppProduct', orgId, catalogId, productId }));
  }

  trackProfile(shown: Shown<OrgProfileId>): void {
    this.track(shown, ({ orgId, profileId }) => ({ type: 'AppProfile', orgId, profileId }));
  }

  trackVendor(shown: Shown<OrgVendorId>): void {
    this.track(shown, ({ orgId, vendorId }) => ({ type: 'AppVendor', orgId, vendorId }));
  }

  private track<Id>(shown: Shown<Id>, viewOf: (id: Id) => ViewJson): void {
    let current: ViewJson | undefined;
    const show = (view?: ViewJson) => {
      // An equal id in a new object gives the same key, so the running view is not cut in two.
      if (keyOf(view) === keyOf(current)) return;
      if (current) this.end(current);
      if (view) this.begin(view);
      current = view;
    };
    // The teardown runs on completion, error or unsubscribing, and ends whatever is still shown. A
    // stream that never finishes would keep its last view running.
    shown.subscribe((id) => show(id ? viewOf(id) : undefined)).add(() => show(undefined));
  }

  private begin(view: ViewJson): void {
    const key = keyOf(view);
    const { event, subscriptions } = this.views.value.get(key) ?? { event: new ViewEvent(view, Date.now()), subscriptions: 0 };
    // Only the first place schedules the early flush; a second one would otherwise push the due
    // date back.
    if (!subscriptions && event.flushDelay) this.analytics.earlyFlush.scheduleIn(event.flushDelay, key);
    this.set(key, { event, subscriptions: subscriptions + 1 });
  }

  private end(view: ViewJson): void {
    const key = keyOf(view);
    const { event, subscriptions } = this.views.value.get(key)!;
    this.set(key, { event, subscriptions: subscriptions - 1 });
    // This is the number before the decrement: with 2, another place still shows the view and its
    // event runs on. With 1, the entry is already gone from the map, and the event held here is
    // reported for the last time.
    if (subscriptions > 1) return;
    this.analytics.earlyFlush.cancel(key);
    this.report(event);
  }

  /** Queues the time viewed so far, and returns an event for the rest of the view. */
  private report(event: ViewEvent): ViewEvent {
    const now = Date.now();
    // An event begun at 1000 and reported at 6000 yields one with a duration of 5000 and a
    // successor that begins at 6000.
    const { withDuration, continueAs } = event.withDuration(now - event.ctime, now);
    // The successor is returned even when nothing is pushed, which is how hidden time gets lost.
    // Empty stretches are not sent.
    if (this.isCounting && withDuration.duration > 0) this.analytics.push(withDuration);
    return continueAs;
  }

  private set(key: string, tracked: TrackedView): void {
    const views = this.views.value;
    if (tracked.subscriptions) views.set(key, tracked);
    else views.delete(key);
    this.views.next(views);
  }
}

function keyOf(view?: ViewJson): string {
  // A vendor gives "AppVendor/org/vendor", and no view gives an empty string, so going from
  // nothing to nothing is no change. The type comes first and keeps kinds with equal ids apart.
  return Object.values(view ?? {}).join('/');
}
