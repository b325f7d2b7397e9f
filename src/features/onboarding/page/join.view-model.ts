/*
 * Takes a newcomer from the first question to the first screen of the app. Starting reads the
 * questions and takes up answers kept on the device; if nothing is to be asked, it joins at once.
 * Each answer is added to what the user has given, saved to the account in the background and kept
 * with the position, and after the last question `enter` joins the event, marks the first run as
 * complete and opens the next screen. StepHistory decides which question shows, so positions are
 * to be read after it has moved. Once `hasJoined` is set, a further attempt skips the join.
 */
import { DestroyRef, inject, Injectable } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { untilDoubt } from '@core/requests/doubts';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { AccountStorageService } from '@core/session/account-storage.service';
import { LoginService } from '@core/session/login.service';
import { LogoutActionService } from '@core/session/logout-action.service';
import { WantedPlaceService } from '@core/session/wanted-place.service';
import { UserAction } from '@core/view-model/user-action';
import { ViewState } from '@core/view-model/view-state';
import { LoginDependentHomeRouteService } from '@navigation/guards/login-dependent-home-route.service';
import { LogoutGuardService } from '@navigation/history/logout-guard.service';
import { InitialOrgMenuRouteService } from '@navigation/menu/initial-org-menu-route.service';
import { SplashScreenService } from '@navigation/mobile/splash-screen.service';
import { FirebasePushPermissionService } from '@navigation/notifications/firebase-push-permission.service';
import { PhoneAppOfferService } from '@navigation/onboarding/phone-app-offer.service';
import { HomeLibRouteService } from '@navigation/screens/home-lib-route.service';
import { LoginCodeLibRouteService } from '@navigation/screens/login-code-lib-route.service';
import { AccountService } from '@repositories/account/account.service';
import { botApi } from '@repositories/bot/bot.api';
import { FilofaxService } from '@repositories/filofax/filofax.service';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { TermsAndConditionsViewModelService } from '@repositories/org-text/terms-and-conditions.view-model';
import { OrganizationService } from '@repositories/organization/organization.service';
import { TicketAccessService } from '@repositories/ticket/ticket-access.service';
import { WhitelabelConfigService } from '@repositories/whitelabel/whitelabel-config.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { combineLatest, firstValueFrom, map, type Observable, of } from 'rxjs';
import { isNewIn } from '../flow/form-answers';
import { keep, type KeptAnswers, takeUp } from '../flow/kept-answers';
import type { Answers } from '../flow/onboard-step';
import { StepHistory } from '../flow/step-history';
import { joinDetails } from '../flow/steps';
import type { CurrentStep, OnboardingEvent, OnboardingView } from './onboarding-view';
import { joinRefusal, QuestionsService } from './questions.service';

/** What the device keeps until the user has joined the event. */
interface Progress extends KeptAnswers {
  /**
   * Index into the steps of the question at which the user was last.
   */
  readonly position: number;
}

/** Asks newcomers the questions one by one, and joins the event with the answers. */
@Injectable()
export class JoinViewModel {
  private readonly questions = inject(QuestionsService);
  private readonly accounts = inject(AccountService);
  private readonly profiles = inject(OrgProfileService);
  private readonly organizations = inject(OrganizationService);
  private readonly tickets = inject(TicketAccessService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly toasts = inject(ToastService);
  private readonly orgMenu = inject(InitialOrgMenuRouteService);
  private readonly home = inject(LoginDependentHomeRouteService);
  private readonly links = inject(HomeLibRouteService);
  private readonly codes = inject(LoginCodeLibRouteService);
  private readonly filofax = inject(FilofaxService);
  private readonly pushPermission = inject(FirebasePushPermissionService);
  private readonly history = inject(StepHistory);
  private readonly http = inject(HttpApiCallService);
  private readonly phoneApp = inject(PhoneAppOfferService);
  private readonly device = inject(DeviceDetectService);
  private readonly splashes = inject(SplashScreenService);
  private readonly whitelabels = inject(WhitelabelConfigService);
  private readonly storage = inject(AccountStorageService);
  private readonly wanted = inject(WantedPlaceService);
  private readonly logout = inject(LogoutActionService);
  private readonly logoutGuard = inject(LogoutGuardService);

  /**
   * Asked after long waits whether this screen still exists.
   */
  private readonly screen = inject(DestroyRef);
  private readonly params = this.questions.params;
  private readonly email = inject(LoginService).email();
  private readonly isAddingTicket = this.params.only === 'TICKET';
  private readonly starting = new UserAction();
  private readonly joining = new UserAction();
  /** Once the user `hasJoined`, there are no more questions, even if the next screen cannot be opened. */
  private readonly state = new ViewState({ hasJoined: false });
  /**
   * What was submitted here or taken up from the device, as opposed to what the account and the
   * profile had already. This alone is kept on the device.
   */
  private given: Partial<Answers> = {};

  readonly view: Observable<OnboardingView> = combineLatest([
    this.questions.view,
    this.starting.state,
    this.joining.state,
    this.state,
    of(this.params.orgId).pipe(inject(TermsAndConditionsViewModelService).view),
  ]).pipe(
    map(([{ event, steps, position, common }, starting, { inProgress, error }, { hasJoined }, terms]) => {
      const { email } = this;
      if (!common) return { event, email, error: starting.error };
      const question = hasJoined ? undefined : steps[position];
      // While the join runs, a step of its own stands in place of the last question. If the join
      // fails, that question comes back together with the error.
      const step = inProgress ? ({ kind: 'JOINING', stepId: 'JOINING' } as const) : question;
      // After the join there is no question left, so an error in opening the next screen is shown
      // by itself.
      if (!step) return { event, email, error };
      const isOptional = !inProgress && this.isOptional;
      const joined = this.questions.flow?.newcomer.event;
      // The terms belong to the question whose submit joins the event: with four steps that is
      // position 3, and only if the user is new in the event.
      const isJoining = position === steps.length - 1 && !!joined && isNewIn(joined);
      const view = { ...common, step, error, terms: isJoining ? terms : undefined };
      return { event, email, isOptional, current: { kind: step.kind, step: view } as CurrentStep };
    }),
  );

  constructor() {
    this.start();
  }

  handle(event: OnboardingEvent): void {
    switch (event.type) {
      case 'SUBMIT':
        // Before goOn(), which writes the given answers to the device.
        this.given = { ...this.given, ...event.answers };
        this.questions.answer(event.answers);
        return this.goOn();
      case 'SKIP':
        return this.goOn();
      case 'BACK':
        this.joining.clearError();
        return this.history.back();
      case 'GO_TO':
        return undefined; // only for those who change their profile
      case 'TRY_AGAIN':
        // With a flow, reading has succeeded, so it is the join that is tried again.
        return this.questions.flow ? this.join() : this.start();
      case 'CLOSE':
        // Makes the current step submit what it has. This runs through SUBMIT synchronously, so
        // the answer is part of `given` when keep() writes it.
        this.history.leave();
        this.keep(true);
        return void this.home.goHome();
      case 'GO_HOME':
        return void this.home.goHome();
      case 'LOG_OUT':
        return void this.logoutGuard.mayLogOut().then((may) => may && this.logout.logout());
    }
  }

  /** Whoever uses the app already can do without this event, to which its start would otherwise lead each time. */
  private get isOptional(): boolean {
    return !!this.params.orgId && !!this.questions.flow?.newcomer.account.isFirstRunComplete;
  }

  private start(): void {
    const { isAddingTicket } = this;
    const read = async () => {
      const error = await this.questions.read((account) => ({
        isKnown: isAddingTicket || this.params.only === 'PHONE_APP',
        isPhoneAppOffered: !isAddingTicket && this.phoneApp.isDue(),
        isInOtherEdition: !isAddingTicket && !this.whitelabels.isCompatibleWith(account),
      }));
      // Only a refusal clears what the device keeps. After any other error the answers stay for
      // another attempt.
      if (!error) await this.resume();
      else if (this.questions.isRefused) this.forget();
      return error;
    };
    // No questions are left, for example, for a known user who adds a ticket: the join follows
    // without a click.
    this.starting.run(read, { done: () => (this.questions.flow && !this.questions.steps.length ? this.join() : undefined) });
  }

  /** Whoever has left the questions before the end goes on with them. */
  private async resume(): Promise<void> {
    const { orgId, only } = this.params;
    const event = this.questions.flow?.newcomer.event;
    // Without an event, or when only a part of the flow is wanted, nothing is kept and so nothing
    // can be taken up.
    if (!orgId || only) return;
    const open = this.wanted.questions(orgId);
    if (!event || !isNewIn(event)) {
      this.forget();
      // The user has joined on another device. Without any steps, `join` leads into the event.
      if (open?.params && this.questions.steps.length) await this.orgMenu.goto(orgId);
      return;
    }
    const { position = 0, ...kept }: Partial<Progress> = open?.answers ?? {};
    this.given = takeUp(kept, event);
    // Comes before the steps are read below, since a category among the answers decides which
    // forms there are.
    this.questions.answer(this.given);
    // Opens the record that keep() looks for. Without it, keep() would take the questions for
    // closed and write nothing.
    this.wanted.keepQuestions({ orgId, params: this.params, answers: open?.answers });
    // The first question has no history entry of its own, so the slice starts at 1. With position
    // 2 in NAME, WORK, PHOTO, entries for WORK and PHOTO are added and PHOTO shows. Position 0
    // adds none.
    await this.history.resume(this.questions.steps.slice(1, position + 1).map(({ stepId }) => stepId));
    this.keep();
  }

  /** In another tab, the user may have joined meanwhile. */
  private keep(isLeft?: boolean): void {
    const { orgId } = this.params;
    const event = this.questions.flow?.newcomer.event;
    if (!orgId || !event || !this.wanted.questions(orgId)) return;
    // The function called here is the imported one, not this method. The position is that of the
    // question on the screen, so callers move first and keep afterwards.
    const answers: Progress = { ...keep(this.given, event), position: this.questions.positionOf() };
    this.wanted.keepQuestions({ orgId, params: this.params, answers, isLeft });
  }

  private forget(): void {
    const { orgId } = this.params;
    if (orgId) this.wanted.closeQuestions(orgId);
  }

  private goOn(): void {
    // A second click or Enter during the join changes nothing.
    if (!this.questions.flow || this.joining.inProgress) return;
    // The step submits because the user is leaving it: the answer is kept, but must not move the
    // user on or start the join.
    if (this.history.isLeaving) return this.keep();
    this.joining.clearError();
    // Not awaited, so the next question shows at once. enter() saves again and waits for it.
    void this.saveAnyway();
    // Looked up before the history moves, as the position changes with it. Undefined after the
    // last question, which leads to the join.
    const next = this.questions.steps[this.questions.positionOf() + 1];
    if (next) this.history.goOn(next.stepId);
    this.keep();
    if (!next) this.join();
  }

  private join(): void {
    this.joining.run(() => this.enter());
  }

  /** Returns why the user cannot join. */
  private async enter(): Promise<string | undefined> {
    // The flow is there: goOn, TRY_AGAIN and the end of starting each check it before they call
    // join().
    const { newcomer, answers } = this.questions.flow!;
    // True on a new attempt after the next screen could not be opened. The join and the invitation
    // are then left out, and the rest is repeated.
    const { hasJoined } = this.state.value;
    const { orgId, next } = this.params;
    await this.saveAnyway();
    if (orgId && newcomer.event && !hasJoined) {
      const joined = await firstValueFrom(this.profiles.join(orgId, this.questions.auth, joinDetails(answers, newcomer.event)));
      if (!joined.success) {
        if (joined.reason) this.forget(); // or each start of the app would lead back to the refusal, and not to other ways in
        return joinRefusal(joined);
      }
      // False when no ticket is being added, so the check below lets it pass. With an error,
      // hasJoined stays false and TRY_AGAIN sends the join again.
      const error = this.isAddingTicket && (await this.confirmTicket());
      if (error) return error;
      // Reads the event anew: a participant may see more of it than a visitor.
      await firstValueFrom(this.organizations.authorized({ orgId }));
    }
    const isNew = newcomer.event ? isNewIn(newcomer.event) : !newcomer.account.isFirstRunComplete;
    // Sent without waiting for the reply, so that it does not hold up the way into the app.
    if (isNew && !hasJoined)
      this.http.post(botApi.invite, orgId ? { kind: 'ORG_FIRST_RUN', orgId } : { kind: 'ONBOARD_HELPER', orgId: null }).subscribe();
    // Set before the steps that may still fail, such as opening the next screen, so that they do
    // not bring the questions back.
    this.state.update({ hasJoined: true });
    this.forget();
    // The user enters even if this fails: the questions then come again at the next start.
    const isFirstRunOver =
      !newcomer.account.isFirstRunComplete && (await this.errors.follow(this.accounts.update({ isFirstRunComplete: true })));
    if (isFirstRunOver) this.storage.set('Mivora-first-run', true); // the next start may find an older account on the device
    // Stands before the permission request and the navigation, which would otherwise interrupt the
    // user on another screen.
    if (this.screen.destroyed) return undefined; // the user has gone elsewhere meanwhile
    await this.pushPermission.maybeRequestPushPermission();
    // Has to be finished before the navigation below, or the next screen would be placed on top of
    // the entries of the questions.
    await this.history.rewind();
    if (orgId && !next && this.device.isPhone) this.splashes.show(orgId);
    // A wanted link comes before the event's menu, and the home screen is for users without
    // either.
    await (next ? this.links.gotoHyperlinkAction(next) : orgId ? this.orgMenu.goto(orgId) : this.home.goHome());
    // A user without an event whose first run this was, and for whom neither organizations nor
    // agencies are known, is led on to enter a code.
    if (!orgId && !newcomer.account.isFirstRunComplete) {
      const { organizations = [], agencies = [] } = (await this.filofax.known()) ?? {};
      if (!organizations.length && !agencies.length) await this.codes.gotoAddCode();
    }
    return undefined;
  }

  /** The backend lets participants join again also if it cannot give them the ticket. Returns why they do not have it. */
  private async confirmTicket(): Promise<string | undefined> {
    const found = await firstValueFrom(this.tickets.ofHyperlink(this.params.hyperlink!));
    if (!found.success) return joinRefusal(found);
    // The join has succeeded by now, so a ticket that is still unused counts as not added. A used
    // one, or a reply without a ticket, leads to the message of success.
    if (found.ticket && !found.ticket.isUsed)
      return $localize`:@@onboard_lib.ticket.not_added:This ticket could not be added. Please ask the organisers of the event.`;
    void this.toasts.simple($localize`:@@onboard_lib.ticket.added:Your ticket has been added.`);
    return undefined;
  }

  /** A failure is shown, and what has failed is sent again with the next step. */
  private async saveAnyway(): Promise<void> {
    // The error is shown but not returned, so neither the next question nor the join is held back
    // by it.
    const error = await firstValueFrom(untilDoubt(() => this.questions.saveAccount()));
    if (error) void this.errors.showErrorPopup(error);
  }
}
