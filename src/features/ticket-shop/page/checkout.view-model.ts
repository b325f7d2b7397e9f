/*
 * Joins the event, its ticket categories, the stored checkout, the terms, the time, the address
 * and the account into one stream of view data, and turns each event from the page into a call on
 * the service concerned. The basket and the order live in CheckoutService; the class holds just a
 * copy of the latest checkout and step, which the event handling reads synchronously. The current
 * step is kept in the address, so moving on means navigating, and the new step comes back through
 * the screen's changes. Each history entry made by moving on stores how many shop entries precede
 * it, which decides how far going back has to jump.
 */
import { Location } from '@angular/common';
import { DestroyRef, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ConfigService } from '@core/config/config.service';
import { decodeHyperlink } from '@core/hyperlinks/hyperlink.api';
import { PageHistory } from '@core/leaving/page-history';
import { LocaleService } from '@core/locale/locale.service';
import { LoginService } from '@core/session/login.service';
import { LogoutActionService } from '@core/session/logout-action.service';
import { absenceOf } from '@core/store/absence';
import type { StatusArray } from '@core/store/status-array';
import { ClockService } from '@core/time/clock.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { ViewState } from '@core/view-model/view-state';
import { LoginDependentHomeRouteService } from '@navigation/guards/login-dependent-home-route.service';
import { LogoutGuardService } from '@navigation/history/logout-guard.service';
import { HyperlinkService } from '@navigation/hyperlinks/hyperlink.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { ScreenService } from '@navigation/screens/screen.service';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';
import { type FullProfileModel, FullProfileService } from '@repositories/full-profile/full-profile.service';
import { jobLine } from '@repositories/org-profile/person';
import { TermsAndConditionsViewModelService } from '@repositories/org-text/terms-and-conditions.view-model';
import { type OrganizationModel, OrganizationService } from '@repositories/organization/organization.service';
import { type TicketCategoryModel, TicketCategoryService } from '@repositories/ticket-category/ticket-category.service';
import { ClipboardService } from '@ui-kit/clipboard/clipboard.service';
import { combineLatest, distinctUntilChanged, map, type Observable, of, scan, startWith } from 'rxjs';
import { type Checkout, emptyCheckout, type Holder, type Purchaser } from '../checkout/checkout';
import { CheckoutService } from '../checkout/checkout.service';
import { type CheckoutStep, checkoutSteps } from './checkout-step';
import {
  basketView,
  categoryViews,
  type CheckoutView,
  eventView,
  orderView,
  ticketKeys,
  ticketViews,
  type UserView,
} from './checkout-view';
import { EventCalendarService } from './event-calendar.service';

/**
 * What the page's components emit, told apart by `type`. The tickets are named by a string key
 * here and not by their position, which `handle` looks up in the latest checkout.
 */
export type CheckoutEvent =
  | { readonly type: 'ADD' | 'REMOVE'; readonly ticketCategoryId: string }
  | { readonly type: 'PURCHASER'; readonly purchaser: Purchaser }
  | { readonly type: 'FILL_IN'; readonly account: Purchaser }
  | { readonly type: 'HOLDER'; readonly key: string; readonly holder: Holder }
  | { readonly type: 'FOR_ME'; readonly key: string }
  | { readonly type: 'ORDER'; readonly purchaser: Purchaser; readonly isTermsAccepted: boolean }
  /** On a phone. */
  | { readonly type: 'GO_TO'; readonly step: CheckoutStep }
  | { readonly type: 'MORE_CATEGORIES' | 'COPY_ORDER' | 'ADD_TO_CALENDAR' | 'SHOW_TICKETS' | 'BUY_MORE' }
  | { readonly type: 'BACK' | 'LOG_IN' | 'LOG_OUT' | 'RETRY' };

/**
 * Provided without a root scope, so whoever provides it decides how long it lives. Its destruction
 * ends the subscriptions and leaves the checkout.
 */
@Injectable()
export class CheckoutViewModel {
  private readonly checkouts = inject(CheckoutService);
  private readonly categories = inject(TicketCategoryService);
  private readonly organizations = inject(OrganizationService);
  private readonly login = inject(LoginService);
  private readonly logout = inject(LogoutActionService);
  private readonly logoutGuard = inject(LogoutGuardService);
  private readonly signin = inject(LoginSigninLibRouteService);
  private readonly hyperlinks = inject(HyperlinkService);
  private readonly calendar = inject(EventCalendarService);
  private readonly clipboard = inject(ClipboardService);
  private readonly location = inject(Location);
  private readonly history = inject(PageHistory);
  private readonly home = inject(LoginDependentHomeRouteService);
  private readonly screens = inject(ScreenService);
  /**
   * Read once, so the event keeps being formatted for this language as long as the instance lives.
   */
  private readonly locale = inject(LocaleService).acceptLanguage();
  private readonly clocks = inject(ClockService);

  private readonly screen = injectScreen();
  /**
   * Fixed for the life of the instance: later changes of the screen are read for their query and
   * step, not for another organisation. The route must therefore supply the parameter.
   */
  readonly orgId = this.screen.params.orgId!;
  /** Visitors of a browser have its Back, and come from a page outside. */
  private readonly canLeave = this.login.isAuthorized() || inject(ConfigService).isNativeShell;
  readonly isKept = this.checkouts.isKept(this.orgId);
  /**
   * State of the page alone, apart from the checkout: whether categories the address does not name
   * are shown too. Nothing here sets it back to false.
   */
  private readonly state = new ViewState({ isAllShown: false });
  /**
   * The latest values of the two subscriptions in the constructor. They start as an empty basket
   * on the first step, so `handle` and `goBack` have something to read before anything arrives.
   */
  private checkout: Checkout = emptyCheckout;
  private step: CheckoutStep = 'chooseTicket';

  readonly view: Observable<CheckoutView>;

  /**
   * Everything that calls `inject`, `takeUntilDestroyed` without an argument, or `user()` has to
   * stay in this synchronous run, because those need an injection context.
   */
  constructor() {
    const { orgId } = this;
    const checkout = this.checkouts.checkout(orgId);
    checkout.pipe(takeUntilDestroyed()).subscribe((it) => (this.checkout = it));
    inject(DestroyRef).onDestroy(() => this.checkouts.leave(orgId));
    this.screen.changes.pipe(takeUntilDestroyed()).subscribe(({ step }) => (this.step = stepOf(step)));

    // The screen also changes when just the step does. `distinctUntilChanged` drops those repeats,
    // so that going from step to step does not preselect the tickets again. The index counts the
    // distinct queries, starting at 0.
    const query = this.screen.changes.pipe(
      map((it) => it.query),
      distinctUntilChanged(),
      map((it, i) => [it, i] as const),
    );
    // A first query (index 0) keeps the existing checkout if the page was reloaded; otherwise, and
    // for each later query, the checkout is left first. Leaving has to come before preselecting,
    // so that the tickets from the address go into the new checkout.
    query.pipe(takeUntilDestroyed()).subscribe(([it, i]) => {
      // Whoever follows a link to the shop wants to buy, and not to see the last order again.
      if (i || !isReload()) this.checkouts.leave(orgId);
      // The query maps category ids to amounts as strings: `a=2&b=1` becomes `{ a: '2', b: '1' }`.
      // If an id is repeated, its last amount wins.
      void this.checkouts.preselect(orgId, Object.fromEntries(new URLSearchParams(it)));
    });

    // Nothing is emitted until each source has given a value. The `scan` for the order starts with
    // `isResumed` true and keeps it while the status is 'LOADING'. With the first other status it
    // turns false for good, so an order that was already loading when the page opened counts as
    // resumed, but one started here after, say, an idle state does not.
    this.view = combineLatest({
      event: this.organizations.organizationModel(orgId, true),
      list: this.categories.list(orgId, true),
      order: checkout.pipe(
        scan((last, it) => ({ checkout: it, isResumed: last.isResumed && it.order.status === 'LOADING' }), {
          checkout: emptyCheckout,
          isResumed: true,
        }),
      ),
      terms: of(orgId).pipe(inject(TermsAndConditionsViewModelService).view),
      time: inject(CurrentTimeFacade).referenceDate,
      isAllShown: this.state.select('isAllShown'),
      screen: this.screen.changes,
      user: this.user(),
    }).pipe(
      map(({ event, list, order: { checkout, isResumed }, terms, time, isAllShown, screen, user }) => {
        // One object for all the view functions, so that they work from the same checkout and the
        // same moment.
        const data = { categories: list.array, checkout, now: time.now };
        // The ids in the address narrow the offer to those categories. An empty list, from an
        // address without a query or after MORE_CATEGORIES, names none.
        const named = isAllShown ? [] : [...new URLSearchParams(screen.query).keys()];
        const offer = categoryViews(data, named, this.clocks.of(event));
        // A reason from loading comes first; an empty offer is looked at after that. `event!`
        // holds there, since `absence` returns undefined only for a normal event. With an empty
        // basket the step falls back to 'chooseTicket', whatever the address says, so a later step
        // never shows without tickets.
        return {
          absence: this.absence(event, list) ?? (offer.categories.length ? undefined : isOver(event!, time.now) ? 'OVER' : 'NOTHING'),
          event: event?.isNormal() ? eventView(event, this.locale) : undefined,
          step: checkout.items.length ? stepOf(screen.step) : 'chooseTicket',
          ...offer,
          tickets: ticketViews(data),
          basket: basketView(data),
          terms,
          order: orderView(data, isResumed),
          purchaser: checkout.purchaser,
          isFilledIn: checkout.filledInFor === user?.purchaser.email,
          isTermsAccepted: checkout.isTermsAccepted,
          user,
          canLogIn: !this.login.isLoggedIn(),
          canLeave: this.canLeave,
        };
      }),
    );
  }

  /**
   * Commands go out here and their results come back through `view`. Promises are dropped with
   * `void`, so a caller cannot wait for them.
   */
  handle(event: CheckoutEvent): void {
    const { orgId, checkout } = this;
    switch (event.type) {
      case 'ADD':
        return this.checkouts.add(orgId, event.ticketCategoryId, 1);
      case 'REMOVE':
        return this.checkouts.remove(orgId, event.ticketCategoryId);
      case 'MORE_CATEGORIES':
        return this.state.update({ isAllShown: true });
      case 'PURCHASER':
        return this.checkouts.updatePurchaser(orgId, event.purchaser);
      case 'FILL_IN':
        return this.checkouts.fillIn(orgId, event.account);
      case 'HOLDER':
        // The service wants the ticket's position, so the key is looked up among the keys of the
        // current items, built by the same `ticketKeys` function.
        return this.checkouts.updateHolder(orgId, ticketKeys(checkout.items).indexOf(event.key), event.holder);
      case 'FOR_ME':
        return this.checkouts.takeTicket(orgId, ticketKeys(checkout.items).indexOf(event.key));
      case 'ORDER':
        // `order` receives nothing but the organisation, so the purchaser and the consent from the
        // form must be stored before it runs.
        this.checkouts.updatePurchaser(orgId, event.purchaser);
        this.checkouts.acceptTerms(orgId, event.isTermsAccepted);
        return this.checkouts.order(orgId);
      case 'GO_TO':
        // No query is passed, unlike in BUY_MORE, which clears both the step and the query.
        return void this.goOn({ step: event.step });
      case 'BACK':
        return this.goBack();
      case 'COPY_ORDER':
        return this.clipboard.copyText(checkout.order.purchaseOrder?.purchaseOrderId ?? '');
      case 'ADD_TO_CALENDAR':
        return void this.calendar.save(orgId);
      case 'SHOW_TICKETS':
        return void this.hyperlinks.openLink(decodeHyperlink(checkout.order.hyperlink ?? ''));
      case 'BUY_MORE':
        this.checkouts.buyMore(orgId);
        return void this.goOn({ step: '', query: '' });
      case 'LOG_IN':
        // The place is where the buyer is to return: at the booking details with a filled basket,
        // else at the start of the shop. An empty email is passed as undefined.
        return void this.signin.askForLogin({
          place: `/ngx-shop/${orgId}${checkout.items.length ? ';step=bookingDetails' : ''}`,
          email: checkout.purchaser.email || undefined,
        });
      // The address carries the step and the amounts, for example `;step=bookingDetails?a=2&b=1`,
      // from which the tickets can be preselected again. It is built before the guard is asked,
      // and the logout runs only if the guard agrees.
      case 'LOG_OUT': {
        // The tickets stay in the basket, but nobody's name.
        const place = `/ngx-shop/${orgId}${checkout.items.length ? `;step=${this.step}?${basketQuery(checkout)}` : ''}`;
        return void this.logoutGuard.mayLogOut(place).then((may) => may && this.logout.logout(place));
      }
      case 'RETRY':
        // Both are read again because `absence` can stem from either the event or the list.
        this.organizations.reload([orgId]);
        return this.categories.reloadList(orgId);
    }
  }

  /**
   * Why the shop cannot be shown, or undefined if it can. The order matters: the ticketing
   * configuration may be read only once the event is known to be normal, and a closed shop is
   * reported without regard to its categories.
   */
  private absence(event: OrganizationModel | undefined, { array, status }: StatusArray<TicketCategoryModel>): CheckoutView['absence'] {
    if (!event?.isNormal()) return absenceOf(event);
    if (!event.ticketingConfig.isEnabled) return 'CLOSED';
    // What the buyer has typed stays in view while the tickets are read again.
    if (array.length || status === 'COMPLETE') return undefined;
    // Reached just with an empty list, so an error while older categories are still there does not
    // hide the page.
    return status === 'ERROR' ? 'FAILED' : 'LOADING';
  }

  /**
   * Looks at the login once, when the view is built. `startWith(undefined)` lets `combineLatest`
   * emit before the profile has arrived, and a profile that is not normal also ends up as
   * undefined.
   */
  private user(): Observable<UserView | undefined> {
    const accountId = this.login.isLoggedIn() ? this.login.accountId() : undefined;
    if (!accountId) return of(undefined);
    const email = this.login.email() ?? '';
    return inject(FullProfileService)
      .fullProfileByAccountId(accountId, true)
      .pipe(
        startWith(undefined),
        map((profile) => profile?.isNormal() && userView(profile, email)),
        map((it) => it || undefined),
      );
  }

  private async goOn(params: { readonly step: CheckoutStep | ''; readonly query?: string }): Promise<void> {
    // Must be read before navigating, since afterwards the browser's state belongs to the new
    // entry. From an entry with 1 shop entry before it, the new one gets 2.
    const state: EntryState = { shopEntries: this.entriesBefore + 1 };
    await this.screens.goTo('ngx-shop', params);
    // Writes the count into the entry just made without changing its address or adding another
    // entry.
    this.location.replaceState(this.location.path(), '', state);
  }

  /** How many entries of the shop come right before this one in the browser's history. */
  private get entriesBefore(): number {
    // An entry without stored state, such as one opened directly by its address, counts as 0.
    return (this.location.getState() as EntryState | null)?.shopEntries ?? 0;
  }

  /** To the step before, as the phone's own Back button does, or if the buyer has come to this step by its address. */
  private goBack(): void {
    // For the first step the index is -1, which gives undefined and so leaves the shop. A
    // completed order leaves it too, from any step, instead of going back into the form.
    const before = checkoutSteps[checkoutSteps.indexOf(this.step) - 1];
    if (!before || this.checkout.order.status === 'SUCCESS') this.leave();
    else if (this.entriesBefore) this.location.back();
    else void this.screens.goTo('ngx-shop', { step: before }, { location: 'replace' });
  }

  /** To the screen before the shop, if there is one. */
  private leave(): void {
    // One more than the shop entries before this one, to land in front of the first of them. With
    // 2 before, that is 3 back; if the history has used just 2, there is no such screen and the
    // buyer goes home.
    const steps = this.entriesBefore + 1;
    void (steps > this.history.used ? this.home.goHome() : this.history.go(-steps));
  }
}

/** Kept with an entry in the browser's history, also during a reload. */
interface EntryState {
  /**
   * Optional, because entries that `goOn` did not make have no count.
   */
  readonly shopEntries?: number;
}

function stepOf(address?: string): CheckoutStep {
  // A missing or unknown step in the address becomes the first one, so free text never gets
  // through as a step.
  return checkoutSteps.find((it) => it === address) ?? 'chooseTicket';
}

/** Names the tickets in the address of the shop. */
function basketQuery({ items }: Checkout): string {
  const query = new URLSearchParams();
  // Items are single tickets, so each adds one to its category. `Number(null)` is 0, which makes
  // the first one 1: items of categories a, a and b give `a=2&b=1`.
  for (const { ticketCategoryId: id } of items) query.set(id, `${Number(query.get(id)) + 1}`);
  return `${query}`;
}

function isOver({ occurs }: OrganizationModel, now: Date): boolean {
  // An event without dates is never over, and one that ends exactly now is not over yet.
  return !occurs.isEmpty() && occurs.end < now;
}

function isReload(): boolean {
  // Tells how the document was loaded, which stays the same during navigation inside the app.
  // Without an entry the answer is false.
  const [load] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
  return load?.type === 'reload';
}

/**
 * The email comes from the login and not from the profile. It is also what `isFilledIn` is
 * compared with.
 */
function userView(profile: FullProfileModel, email: string): UserView {
  const { firstName, lastName, fullName, photo, jobTitle, companyName, website } = profile;
  return {
    fullName,
    photo,
    secondLine: jobLine(jobTitle, companyName),
    purchaser: { email, firstName, lastName, jobTitle, companyName, website },
  };
}
