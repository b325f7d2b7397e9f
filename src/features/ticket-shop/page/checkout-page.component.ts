/*
 * Runs the checkout of one event: its forms send what is typed to the view model as actions, and
 * the view that comes back decides what is shown. Effects carry changes the other way, giving
 * tickets their forms, filling in the account and scrolling when the screen changes. On a desktop,
 * submitting orders at once and the steps are places to scroll to. On a phone, it checks and
 * leaves one step at a time until the last, which orders.
 */
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  Injector,
  signal,
  untracked,
  viewChildren,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { type AbstractControl, FormControl, FormGroup, FormRecord, ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { ImageUrlService } from '@core/config/image-url.service';
import { LoginService } from '@core/session/login.service';
import { followHeading } from '@navigation/layouts/follow-heading';
import { LanguageMenuComponent } from '@navigation/layouts/language-menu.component';
import { HeaderBarComponent, type HeaderBarView } from '@navigation/mobile/header-bar.component';
import { closeMobileHeaderButton, goBackMobileHeaderButton } from '@navigation/mobile/mobile-header-button';
import { ApplyOrgThemeService } from '@navigation/theme/apply-org-theme.service';
import { ArcadeComponent } from '@ui-kit/images/arcade.component';
import { elementInView } from '@ui-kit/layout/element-in-view';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { FailedReadsComponent } from '@ui-kit/list-states/failed-reads.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { PersonComponent } from '@ui-kit/people/person.component';
import { SafeAreaComponent } from '@ui-kit/phone/safe-area.component';
import { StatusBarComponent } from '@ui-kit/phone/status-bar.component';
import { focusFirstError, showErrors } from '@ui-kit/segmented-form/form-errors';
import { isDark } from '@ui-kit/theme/dark-mode';
import { fromEvent, map } from 'rxjs';
import { isSameHolder, nobody, type Purchaser } from '../checkout/checkout';
import { BasketComponent } from './basket.component';
import { BreadcrumbsComponent } from './breadcrumbs.component';
import { type CheckoutStep, checkoutSteps, stepTitles } from './checkout-step';
import type { TicketView } from './checkout-view';
import { CheckoutViewModel } from './checkout.view-model';
import { ChooseTicketComponent } from './choose-ticket.component';
import { OrderConfirmationComponent } from './order-confirmation.component';
import { OrderNowComponent } from './order-now.component';
import { PersonFieldsComponent } from './person-fields.component';
import { type PersonForm, personForm } from './person-form';

/** How long a new step takes no click, in milliseconds. */
const SETTLING = 400;

/** The shop of one event: a long form beside the basket, on phones one step at a time. What is typed is kept at once. */
@Component({
  selector: 'kiv-ticket-shop-checkout-lib-checkout-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    ArcadeComponent,
    BasketComponent,
    BreadcrumbsComponent,
    ChooseTicketComponent,
    EmptyStateComponent,
    FailedReadsComponent,
    FormFieldModule,
    HeaderBarComponent,
    LanguageMenuComponent,
    LoadErrorComponent,
    MatButton,
    MatProgressSpinner,
    OrderConfirmationComponent,
    OrderNowComponent,
    PersonComponent,
    PersonFieldsComponent,
    ReactiveFormsModule,
    SafeAreaComponent,
    StatusBarComponent,
  ],
  providers: [CheckoutViewModel],
  templateUrl: './checkout-page.component.html',
  styleUrl: './checkout-page.component.scss',
  host: { '[class.phone]': 'isPhone()' },
})
export class CheckoutPageComponent {
  protected readonly viewModel = inject(CheckoutViewModel);
  private readonly device = inject(DeviceDetectService);
  private readonly injector = inject(Injector);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected readonly images = inject(ImageUrlService);
  protected readonly titles = stepTitles;
  /**
   * Throws unless the view model emits on subscription. The forms below take their first values
   * from the view while the fields are being set up, so it must be there by then.
   */
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
  protected readonly isPhone = toSignal(this.device.sizeCategory.pipe(map((it) => it.isPhone)), { initialValue: this.device.isPhone });
  protected readonly statusBar = toSignal(isDark.pipe(map((it) => (it ? 'LIGHT_CONTENT' : 'DARK_CONTENT'))), { requireSync: true });

  /**
   * Compared by content, so that a view with new arrays but the same tickets does not run the
   * ticket effect again.
   */
  private readonly tickets = computed(() => this.view().tickets, { equal: (a, b) => JSON.stringify(a) === JSON.stringify(b) });
  private readonly isDone = computed(() => this.view().order.status === 'SUCCESS');
  /** The holders need a step only when there are tickets. */
  protected readonly steps = computed(() => checkoutSteps.filter((it) => it !== 'personalizeTickets' || this.tickets().length > 0));
  protected readonly screen = computed(() => (this.isDone() ? 'orderConfirmation' : this.view().step));
  /**
   * The first step and the confirmation have a button only if canLeave is true; the other steps
   * always have one, which goes back.
   */
  protected readonly header = computed((): HeaderBarView => {
    const screen = this.screen();
    const back = screen === 'orderConfirmation' ? closeMobileHeaderButton() : goBackMobileHeaderButton();
    const hasBack = this.view().canLeave || (screen !== 'chooseTicket' && screen !== 'orderConfirmation');
    return { screen: screens[screen], title: stepTitles[screen], leftButtons: hasBack ? [back] : [] };
  });
  private readonly isResumed = computed(() => this.view().order.isResumed);

  /**
   * Elements marked as part in the template, whose id is the name of their step.
   */
  private readonly parts = viewChildren<ElementRef<HTMLElement>>('part');
  /** The step that the user of a desktop looks at. */
  protected readonly active = signal<CheckoutStep>('chooseTicket');
  /**
   * The step last asked for through goTo, which follow takes into account at the end of the page.
   */
  private chosen?: CheckoutStep;

  protected readonly purchaser = new FormGroup({
    ...personForm(this.view().purchaser).controls,
    website: new FormControl(this.view().purchaser.website, { nonNullable: true }),
  });
  /** By the ticket's key. */
  protected readonly holders = new FormRecord<PersonForm>({});
  protected readonly isAccepted = new FormControl(this.view().isTermsAccepted, { nonNullable: true });
  /**
   * Steps without an entry have nothing to validate: looking them up gives undefined, which counts
   * as not invalid.
   */
  private readonly forms: { readonly [S in CheckoutStep]?: AbstractControl } = {
    bookingDetails: this.purchaser,
    personalizeTickets: this.holders,
  };
  protected readonly isConsentMissing = signal(false);
  protected readonly isBasketMissing = signal(false);

  constructor() {
    followHeading(() => (this.isPhone() ? this.view().event?.name : undefined));
    const [theme, login] = [inject(ApplyOrgThemeService), inject(LoginService)];
    // Without a session, nothing else shows the colours of events.
    const colors = login.jwt || login.hasEmail() ? undefined : theme.watchOrgId();
    theme.joining.next(this.viewModel.orgId);
    inject(DestroyRef).onDestroy(() => {
      theme.joining.next(undefined);
      colors?.unsubscribe();
    });

    this.purchaser.valueChanges
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.viewModel.handle({ type: 'PURCHASER', purchaser: this.purchaser.getRawValue() }));
    this.isAccepted.valueChanges.pipe(takeUntilDestroyed()).subscribe(() => this.isConsentMissing.set(false));
    effect(() => {
      const tickets = this.tickets();
      untracked(() => this.followTickets(tickets));
    });
    effect(() => {
      const { user, isFilledIn } = this.view();
      // Guarded by isFilledIn, so that the account does not replace what the buyer edits after it
      // was filled in.
      if (user && !isFilledIn) untracked(() => this.fillIn(user.purchaser));
    });

    // A new step begins at the top, and the confirmation too. The second click of a double click must not pass it.
    effect(() => {
      if (this.screen() === 'orderConfirmation') this.isAccepted.reset(false);
      scrollTo(0, 0);
      // Both keyframes are none, so the page ignores the pointer for the full 400 ms. When the
      // animation ends, the former value applies again without any cleanup.
      this.element.animate({ pointerEvents: ['none', 'none'] }, SETTLING);
    });
    // The login leads back to the details, which are far down on a desktop.
    const back = effect(() => {
      // Waits until the parts are rendered, then scrolls once and ends itself, so coming to this
      // step later does not move the page.
      if (this.isPhone() || this.view().step !== 'bookingDetails' || !this.parts().length) return;
      this.goTo('bookingDetails');
      back.destroy();
    });
    // After the return from a payment that has failed, the reason would be out of view.
    let wasResumed = false;
    effect(() => {
      const isResumed = this.isResumed();
      // Acts only on the change from true to false. After a failed payment this scrolls to
      // orderNow; after a success isDone holds, and the confirmation stays at the top.
      if (wasResumed && !isResumed && !this.isDone() && !this.isPhone()) this.goTo('orderNow');
      wasResumed = isResumed;
    });
    fromEvent(window, 'scroll')
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.follow());
  }

  /** Scrolls there on a desktop. */
  protected goTo(step: CheckoutStep): void {
    this.chosen = step;
    // Waits for the render, since the action before may have changed the parts. Called outside an
    // injection context, it needs the injector. If no part has the id, nothing scrolls.
    afterNextRender(() => this.partOf(step)?.scrollIntoView(), { injector: this.injector });
  }

  protected chooseMore(): void {
    this.viewModel.handle({ type: 'MORE_CATEGORIES' });
    this.goTo('chooseTicket');
  }

  protected isPurchaser({ holder }: TicketView): boolean {
    return isSameHolder(holder, this.view().purchaser);
  }

  /** To the buyer or, if it is theirs, to somebody who is still to be entered. */
  protected handOver(ticket: TicketView): void {
    const { key } = ticket;
    // Sends only the action; the changed holder comes back in the view, and followTickets puts it
    // into the ticket's form.
    this.viewModel.handle(this.isPurchaser(ticket) ? { type: 'HOLDER', key, holder: nobody } : { type: 'FOR_ME', key });
  }

  /** On a phone, goes on to the next step. */
  protected submit(): void {
    const { step } = this.view();
    if (!this.isPhone() || step === 'orderNow') return this.order();
    if (this.forms[step]?.invalid) return this.showErrors([step]);
    // The last step has returned above, so there is a next one: from bookingDetails, index 1, this
    // goes to index 2, personalizeTickets.
    this.viewModel.handle({ type: 'GO_TO', step: checkoutSteps[checkoutSteps.indexOf(step) + 1]! });
  }

  private fillIn(account: Purchaser): void {
    this.viewModel.handle({ type: 'FILL_IN', account });
    // Reads the view after the action, so handle has to update it synchronously; otherwise the old
    // purchaser would go into the form. Setting the value also triggers valueChanges, which sends
    // it as PURCHASER.
    this.purchaser.setValue(this.view().purchaser);
  }

  private order(): void {
    const { tickets, terms } = this.view();
    const unfinished = checkoutSteps.find((it) => this.forms[it]?.invalid);
    // Both flags are set before the first return, so a missing consent shows together with an
    // empty basket or an invalid form. Terms that are empty need no consent.
    this.isBasketMissing.set(!tickets.length);
    this.isConsentMissing.set(!terms.isEmpty && !this.isAccepted.value);
    if (!tickets.length) return this.goTo('chooseTicket');
    if (unfinished) {
      // A phone can have come past a step by its Forward button.
      if (this.isPhone()) this.viewModel.handle({ type: 'GO_TO', step: unfinished });
      return this.showErrors(checkoutSteps);
    }
    if (this.isConsentMissing()) return;
    this.viewModel.handle({ type: 'ORDER', purchaser: this.purchaser.getRawValue(), isTermsAccepted: this.isAccepted.value });
  }

  private showErrors(steps: readonly CheckoutStep[]): void {
    steps.flatMap((it) => this.forms[it] ?? []).forEach(showErrors);
    // The messages, and on a phone the step just gone to, must be in the page before the first
    // error can be focused.
    afterNextRender({ write: () => focusFirstError(this.element) }, { injector: this.injector });
  }

  /** Gives each ticket its form, with what was not typed there. */
  private followTickets(tickets: readonly TicketView[]): void {
    const keys = tickets.map((it) => it.key);
    for (const key of Object.keys(this.holders.controls)) if (!keys.includes(key)) this.holders.removeControl(key);
    if (tickets.length) this.isBasketMissing.set(false);
    for (const { key, holder } of tickets) {
      const known = this.holders.controls[key];
      if (known) {
        // Typing comes back here as the same holder and must not set the form again. A difference
        // can come from handOver or from keys moving up: if the first of two day tickets goes, the
        // second becomes day-1, so form day-1 takes its holder and form day-2 is removed.
        if (!isSameHolder(known.getRawValue(), holder)) known.setValue(holder);
        continue;
      }
      const form = personForm(holder);
      // Subscribed after the form has its first value, so that value is not sent back.
      form.valueChanges.subscribe(() => this.viewModel.handle({ type: 'HOLDER', key, holder: form.getRawValue() }));
      this.holders.addControl(key, form);
    }
  }

  private partOf(step: CheckoutStep): HTMLElement | undefined {
    return this.parts().find((it) => it.nativeElement.id === step)?.nativeElement;
  }

  private follow(): void {
    const { scrollHeight, scrollTop, clientHeight } = document.documentElement;
    // scrollTop can be fractional while the other two are whole, so under a pixel may be missing
    // at the end: 1200.4 + 800 > 2001 - 1 holds.
    const isAtEnd = scrollTop + clientHeight > scrollHeight - 1;
    const parts = this.parts().map((it) => it.nativeElement);
    // The last parts can be too short to reach the top of the window. At the end of the page, the
    // part chosen through goTo is therefore passed along as well.
    const part = elementInView(parts, { top: 0, bottom: innerHeight }, isAtEnd && this.chosen ? this.partOf(this.chosen) : undefined);
    if (part) this.active.set(part.id as CheckoutStep);
  }
}

/** The phone's header makes a new heading for each. */
const screens = { chooseTicket: {}, bookingDetails: {}, personalizeTickets: {}, orderNow: {}, orderConfirmation: {} };
