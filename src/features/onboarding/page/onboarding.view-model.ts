/*
 * Reads the account, the event and its prefill, derives a list of questions from them, and leads
 * the user through these until the event is joined or the profile is saved. `start` runs `read`,
 * which ends in `begin`; that puts `flow` into `state`, and `view` then combines it with the step
 * id and the two running actions. `handle` turns the template's events into changes of `state` and
 * of the step history. Account answers go out while the user is still answering, queued on
 * `saving`; event answers wait for `enter`, or go out in `save` during a profile edit. Methods
 * that assert `flow!` must not run before `begin` has set it.
 */
import { DestroyRef, inject, Injectable } from '@angular/core';
import { DEPLOYMENT } from '@core/config/deployment';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { linkErrorText } from '@core/hyperlinks/hyperlink-error';
import { LocaleService } from '@core/locale/locale.service';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { AccountStorageService } from '@core/session/account-storage.service';
import { LoginService } from '@core/session/login.service';
import { refusalText as refusalOf, UserAction } from '@core/view-model/user-action';
import { ViewState } from '@core/view-model/view-state';
import { LoginDependentHomeRouteService } from '@navigation/guards/login-dependent-home-route.service';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { LeaveGuardService } from '@navigation/history/leave-guard.service';
import { InitialOrgMenuRouteService } from '@navigation/menu/initial-org-menu-route.service';
import { SplashScreenService } from '@navigation/mobile/splash-screen.service';
import { FirebasePushPermissionService } from '@navigation/notifications/firebase-push-permission.service';
import { OnboardLibRouteService } from '@navigation/onboarding/onboard-lib-route.service';
import type { OnboardingParams } from '@navigation/onboarding/onboarding-state';
import { PhoneAppOfferService } from '@navigation/onboarding/phone-app-offer.service';
import { HomeLibRouteService } from '@navigation/screens/home-lib-route.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { LoginCodeLibRouteService } from '@navigation/screens/login-code-lib-route.service';
import { ApplyOrgThemeService } from '@navigation/theme/apply-org-theme.service';
import type { AccountChanges } from '@repositories/account/account.api';
import { AccountService } from '@repositories/account/account.service';
import { botApi } from '@repositories/bot/bot.api';
import { OrgAccessAuthorizationService } from '@repositories/org-access/org-access-authorization.service';
import { FilofaxService } from '@repositories/filofax/filofax.service';
import type { JoinDetails } from '@repositories/org-profile/org-profile.api';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { eventDates } from '@repositories/organization/event-dates';
import { type OrganizationModel, OrganizationService } from '@repositories/organization/organization.service';
import { TicketAccessService } from '@repositories/ticket/ticket-access.service';
import { WhitelabelConfigService } from '@repositories/whitelabel/whitelabel-config.service';
import type { WhitelabelModel } from '@repositories/whitelabel/whitelabel-model';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { combineLatest, firstValueFrom, lastValueFrom, map, type Observable } from 'rxjs';
import { isNewIn } from '../flow/form-answers';
import type { Answers, OnboardStep, StepEvent, StepView } from '../flow/onboard-step';
import { RolesService } from '../flow/roles.service';
import { StepHistory } from '../flow/step-history';
import { titleOf } from '../flow/step-title';
import { accountChanges, countryCode, joinDetails, knownAnswers, type Newcomer, stepsFor } from '../flow/steps';

/** One step with its view, in a form that a template can tell apart by `kind`. */
export type CurrentStep = { [K in OnboardStep['kind']]: { readonly kind: K; readonly step: StepView<K> } }[OnboardStep['kind']];

/**
 * With neither `current` nor `error` set, the flow is still loading. Once a flow runs, its errors
 * travel inside the step, and `error` is used again only when there is no step to show.
 */
export interface OnboardingView {
  /** What the user joins: the event, once it is known, or the branded edition, or Mivora itself. */
  readonly event?: {
    readonly name: string;
    readonly dates?: string;
    readonly logo?: string;
    /**
     * Comes from an event only, while `colors` comes from a branded edition only, so the two are
     * not set together.
     */
    readonly background?: string;
    readonly colors?: { readonly background: string; readonly text: string };
  };
  /** Missing while the flow loads, and if it cannot start. */
  readonly current?: CurrentStep;
  /** Why the flow cannot start, or why somebody who is asked nothing cannot join. */
  readonly error?: string;
}

export type OnboardingEvent = StepEvent | { readonly type: 'TRY_AGAIN' | 'GO_HOME' };

const appName = $localize`:@@app.name:Mivora`;

/**
 * Asks the questions one by one, and joins the event with the answers. They live only as long as the page. Who changes a profile goes
 * through the same questions, and saves each answer at once.
 */
@Injectable()
export class OnboardingViewModel {
  private readonly accounts = inject(AccountService);
  private readonly profiles = inject(OrgProfileService);
  private readonly organizations = inject(OrganizationService);
  private readonly access = inject(OrgAccessAuthorizationService);
  private readonly tickets = inject(TicketAccessService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly toasts = inject(ToastService);
  private readonly login = inject(LoginService);
  private readonly routes = inject(OnboardLibRouteService);
  private readonly orgMenu = inject(InitialOrgMenuRouteService);
  private readonly home = inject(LoginDependentHomeRouteService);
  private readonly links = inject(HomeLibRouteService);
  private readonly codes = inject(LoginCodeLibRouteService);
  private readonly filofax = inject(FilofaxService);
  private readonly pushPermission = inject(FirebasePushPermissionService);
  private readonly theme = inject(ApplyOrgThemeService);
  private readonly history = inject(StepHistory);
  private readonly way = inject(HistoryRouteService);
  private readonly guard = inject(LeaveGuardService);
  private readonly roles = inject(RolesService);
  private readonly http = inject(HttpApiCallService);
  private readonly storage = inject(AccountStorageService);
  private readonly phoneApp = inject(PhoneAppOfferService);
  private readonly device = inject(DeviceDetectService);
  private readonly splashes = inject(SplashScreenService);
  private readonly whitelabels = inject(WhitelabelConfigService);
  private readonly edition = editionView(this.whitelabels.whitelabel);
  private readonly introVideos = inject(DEPLOYMENT).introVideos;
  private readonly locale = inject(LocaleService).acceptLanguage();

  /**
   * Field initialisers run from top to bottom, so this must stay above `orgId`, `auth`, the two
   * mode flags and `leftOffKey`, which are built from it.
   */
  private readonly params: OnboardingParams = injectScreen().params;
  private readonly orgId = this.params.orgId;
  private readonly auth = { orgId: this.orgId, hyperlink: this.params.hyperlink, conferenceCode: this.params.conferenceCode };
  /**
   * Editing changes what an answer does: it is saved before the next question appears, and the
   * event is never joined through `enter` by answering the last one.
   */
  private readonly isEditing = this.params.only === 'PROFILE';
  private readonly isAddingTicket = this.params.only === 'TICKET';
  /** Holds the position of the question at which the user has last ended the changes to this profile. */
  private readonly leftOffKey = `Mivora-profile-question-${this.orgId}` as const;
  /**
   * Filled in stages: `organization` as soon as the event is read, so that its name and logo can
   * show early, then `flow`, then `hasJoined`. A missing `flow` means that no question can be
   * shown or answered yet.
   */
  private readonly state = new ViewState<{
    readonly organization?: OrganizationModel;
    readonly flow?: { readonly newcomer: Newcomer; readonly answers: Answers };
    /** There are no more questions, even if the next screen cannot be opened. */
    readonly hasJoined?: boolean;
  }>({});
  /**
   * Kept apart from `joining` because their errors show in different places: this one replaces the
   * questions, the other appears on the current step.
   */
  private readonly starting = new UserAction();
  private readonly joining = new UserAction();
  /** What the account has of the answers. */
  private saved: AccountChanges = {};
  /**
   * The tail of a queue: `saveAccount` appends to it, so two account updates never overlap.
   */
  private saving: Promise<string | undefined> = Promise.resolve(undefined);
  /** What the event has of the answers, while a profile is changed. */
  private joined: JoinDetails = {};

  readonly view: Observable<OnboardingView> = combineLatest([
    this.state,
    this.history.stepId,
    this.starting.state,
    this.joining.state,
  ]).pipe(
    map(([{ organization, flow, hasJoined }, stepId, starting, joining]) => {
      // While an event is expected but not yet read, this stays undefined, so the edition's name
      // does not flash up before the event's own.
      const event = organization ? this.show(organization) : this.orgId ? undefined : this.edition;
      if (!flow) return { event, error: starting.error };
      const { newcomer, answers } = flow;
      // An empty list after joining leaves `step` undefined below, so a failure to open the next
      // screen shows as a plain error and not on a question already answered.
      const steps = hasJoined ? [] : stepsFor(newcomer, answers.category);
      // The position counts from 0 and `count` from 1: at the third of five questions,
      // `positionOf` gives 2, `count` is 3, and `steps[2]` is shown with a total of 5.
      const count = positionOf(stepId, steps) + 1;
      // Joining replaces the question with a step of its own, which is not in `steps`. A profile
      // edit keeps its question on screen and signals the request through `isSaving`.
      const step = joining.inProgress && !this.isEditing ? ({ kind: 'JOINING', stepId: 'JOINING' } as const) : steps[count - 1];
      if (!step) return { event, error: joining.error };
      const view: StepView = {
        step,
        progress: { count, total: steps.length },
        error: joining.error,
        isEditing: this.isEditing,
        isSaving: joining.inProgress,
        questions: this.isEditing ? steps.map((it) => ({ stepId: it.stepId, title: titleOf(it) })) : undefined,
        answers,
        organization: newcomer.event?.organization,
        profile: newcomer.event?.profile,
      };
      return { event, current: { kind: step.kind, step: view } as CurrentStep };
    }),
  );

  constructor() {
    // `read` announces the event to the theme service. Without this reset, the announcement would
    // outlast the page.
    inject(DestroyRef).onDestroy(() => this.theme.joining.next(undefined));
    this.start();
  }

  handle(event: OnboardingEvent): void {
    switch (event.type) {
      case 'SUBMIT':
        // Checked before `answer`, so a second submit during a step change neither alters the
        // answers nor starts another save.
        if (this.isEditing && this.history.isLeaving) return undefined;
        // Must come before the save and before `goOn`: both read the answers from `state`, and a
        // new category can change which step is next.
        this.answer(event.answers);
        // `save` returns an error text or undefined. The turn to the next question is passed as
        // `done`, apart from the saving itself.
        return this.isEditing ? this.joining.run(() => this.save(), { done: () => this.turn(1) }) : this.goOn();
      case 'SKIP':
        return this.goOn();
      case 'BACK':
        this.joining.clearError();
        // During an edit the guard is asked first and a refusal leaves the question in place.
        // Otherwise the step history does the going back.
        return this.isEditing ? void this.guard.mayLeave().then((may) => (may ? this.turn(-1) : undefined)) : this.history.back();
      case 'GO_TO':
        this.joining.clearError();
        return void this.guard.mayLeave().then((may) => (may ? this.turn(event.stepId) : undefined));
      case 'CLOSE':
        return void this.close();
      case 'TRY_AGAIN':
        // Without a flow the reading has failed, so it is repeated. With one, the questions are
        // kept and only the joining is tried again.
        return this.state.value.flow ? this.join() : this.start();
      case 'GO_HOME':
        return void this.home.goHome();
    }
  }

  private start(): void {
    this.starting.run(() => this.read());
  }

  /** Reads all that the questions depend on. Returns why that is not possible. */
  private async read(): Promise<string | undefined> {
    const { orgId, auth } = this;
    // Started but not awaited here, so that the account loads alongside the event and the prefill
    // instead of before them.
    const reading = this.accounts.known();
    if (!orgId) return this.begin({ account: await reading });

    const [account, event, prefill] = await Promise.all([
      reading,
      firstValueFrom(this.organizations.authorized(auth)),
      firstValueFrom(this.profiles.prefill(orgId, auth)),
    ]);
    // The event's refusal is reported before that of the prefill. The access data and the theme
    // below are set only once the event has let the user in.
    if (!event.success) return refusalText(event);
    const { organization } = event;
    this.access.setAuth(orgId, auth);
    this.state.update({ organization });
    this.theme.joining.next(orgId);
    // Returns undefined without setting a flow: the user is sent to another screen and no error is
    // shown. Admins of the event or of the app carry on with the questions.
    if (organization?.isDisabled && !organization.iAmAdmin && !this.login.isAdmin()) return void this.routes.gotoBlockDisabled(orgId);
    if (!prefill.success) return refusalText(prefill);
    if (!organization) return linkErrorText({});
    const { orgProfile: profile, constraint, vendors } = prefill;
    // Employers are fetched only if users may select their vendor themselves; otherwise the empty
    // list stands in without a request.
    const [employers, speakers] = await Promise.all([
      vendors?.isSelfSelect ? this.roles.employers(orgId) : [],
      this.roles.speakers(orgId, prefill.speakers),
    ]);
    const introVideoUrl = this.introVideos[orgId];
    return this.begin({ account, event: { organization, profile, constraint, vendors, employers, speakers, introVideoUrl } });
  }

  private begin({ account, event }: Partial<Newcomer>): string | undefined {
    if (!account) return linkErrorText({});
    const { isEditing, isAddingTicket } = this;
    // Users who edit a profile or add a ticket are already in the event, so they get neither the
    // offer of the phone app nor the check for another edition.
    const isIn = isEditing || isAddingTicket;
    const newcomer: Newcomer = {
      account,
      event,
      isKnown: isAddingTicket || this.params.only === 'PHONE_APP',
      isPhoneAppOffered: !isIn && this.phoneApp.isDue(),
      isEditing,
      isInOtherEdition: !isIn && !this.whitelabels.isCompatibleWith(account),
    };
    const answers = knownAnswers(newcomer);
    const { firstName, lastName, jobTitle, companyName, location, country, workingDay } = account;
    const { website } = answers.links;
    // The baseline that `saveAccount` hands to `accountChanges`. The country goes through
    // `countryCode`, and the website comes from the answers, because the account does not hold it
    // as a plain field of that name.
    this.saved = { firstName, lastName, jobTitle, companyName, location, country: countryCode(country), website, workingDay };
    // Built with the same `joinDetails` that `save` uses later, so that the two results can be
    // compared as text.
    if (event) this.joined = joinDetails(answers, event);
    const steps = stepsFor(newcomer, answers.category);
    if (isEditing && !steps.length)
      return $localize`:@@onboard_lib.edit_profile.locked:Only the organisers can change your profile in this event.`;
    // Resumes an edit at the stored position, or at 0 if there is none. If fewer questions are
    // asked now, say 3 with a stored position of 4, the id is undefined, which `positionOf` counts
    // as the first question. Set before `flow`, so the first view already has the right step.
    if (isEditing) this.history.replace(steps[this.storage.get<number>(this.leftOffKey, 'TAB') ?? 0]?.stepId);
    this.state.update({ flow: { newcomer, answers } });
    // Nothing to ask means joining at once. It must follow the update above, since `enter` reads
    // `flow` from `state`.
    if (!steps.length) this.join();
    return undefined;
  }

  /**
   * A shallow merge: an answer that is an object replaces the earlier one whole. Without a flow
   * the call does nothing.
   */
  private answer(answers: Partial<Answers>): void {
    const { flow } = this.state.value;
    if (flow) this.state.update({ flow: { ...flow, answers: { ...flow.answers, ...answers } } });
  }

  private goOn(): void {
    const { flow } = this.state.value;
    // Ignores repeated clicks while a join runs or the step is changing; otherwise one click too
    // many could skip a question or join twice.
    if (!flow || this.joining.inProgress || this.history.isLeaving) return;
    this.joining.clearError();
    // Not awaited, so the next question appears at once. A failure opens a popup, and the unsaved
    // changes are still pending for the next save.
    void this.saveAnyway();
    const steps = stepsFor(flow.newcomer, flow.answers.category);
    // With four questions and the user at position 3, `steps[4]` is undefined, so the flow goes on
    // to `join`.
    const next = steps[positionOf(this.history.stepId.value, steps) + 1];
    if (next) this.history.goOn(next.stepId);
    else this.join();
  }

  private join(): void {
    this.joining.run(() => this.enter());
  }

  /** Returns why the user cannot join. */
  private async enter(): Promise<string | undefined> {
    const { flow, hasJoined } = this.state.value;
    const { newcomer, answers } = flow!;
    const { orgId, auth } = this;
    // Also waits for the saves that `goOn` has started, because they share one queue. An error
    // here does not keep the user from joining.
    await this.saveAnyway();
    // `hasJoined` is read at the start of this run, so a retry after a failed navigation does not
    // send the join request again.
    if (orgId && newcomer.event && !hasJoined) {
      const joined = await firstValueFrom(this.profiles.join(orgId, auth, joinDetails(answers, newcomer.event)));
      if (!joined.success) return refusalText(joined);
      // An error here returns before `hasJoined` is set, so trying again repeats both the join and
      // the ticket check.
      const error = this.isAddingTicket && (await this.confirmTicket());
      if (error) return error;
      // Reads the event anew: a participant may see more of it than a visitor.
      await firstValueFrom(this.organizations.authorized({ orgId }));
    }
    // With an event, being new is judged for that event; without one, by whether the account's
    // first run is complete.
    const isNew = newcomer.event ? isNewIn(newcomer.event) : !newcomer.account.isFirstRunComplete;
    // The invitation runs on its own: nothing waits for its reply, and `hasJoined` keeps a retry
    // from posting it twice.
    if (isNew && !hasJoined)
      this.http.post(botApi.invite, orgId ? { kind: 'ORG_FIRST_RUN', orgId } : { kind: 'ONBOARD_HELPER', orgId: null }).subscribe();
    // Set before the steps that can still fail, so that a retry repeats only those and the
    // questions do not return.
    this.state.update({ hasJoined: true });
    // The user enters even if this fails: the questions then come again at the next start.
    if (!newcomer.account.isFirstRunComplete) await this.errors.follow(this.accounts.update({ isFirstRunComplete: true }));
    await this.pushPermission.maybeRequestPushPermission();
    await this.history.rewind();
    const { next } = this.params;
    if (orgId && !next && this.device.isPhone) this.splashes.show(orgId);
    // A link to follow wins over the event's menu, and that over the home screen. The splash above
    // is shown only for the event's menu on a phone.
    await (next ? this.links.gotoHyperlinkAction(next) : orgId ? this.orgMenu.goto(orgId) : this.home.goHome());
    // Uses the account as it was read at the start, since the update above has by now marked the
    // first run as complete. An unknown filofax counts as one without organizations, and it is
    // awaited only if the first two conditions hold.
    const isNewWithoutEvent = !orgId && !newcomer.account.isFirstRunComplete && !(await this.filofax.known())?.organizations.length;
    if (isNewWithoutEvent) await this.codes.gotoAddCode();
    return undefined;
  }

  /** The backend lets participants join again also if it cannot give them the ticket. Returns why they do not have it. */
  private async confirmTicket(): Promise<string | undefined> {
    // Relies on a hyperlink being among the parameters whenever a ticket is added; only `enter`
    // calls this, and only in that mode.
    const found = await firstValueFrom(this.tickets.ofHyperlink(this.params.hyperlink!));
    if (!found.success) return refusalText(found);
    // After joining, a ticket that is still unused was not assigned to this user. A reply without
    // a ticket does not count as a failure.
    if (found.ticket && !found.ticket.isUsed)
      return $localize`:@@onboard_lib.ticket.not_added:This ticket could not be added. Please ask the organisers of the event.`;
    void this.toasts.simple($localize`:@@onboard_lib.ticket.added:Your ticket has been added.`);
    return undefined;
  }

  /** Sends the answers that have changed. Returns why they are not saved. */
  private async save(): Promise<string | undefined> {
    const { newcomer, answers } = this.state.value.flow!;
    const { orgId, auth, joined } = this;
    // The account goes first, and its error ends the save, so the event's part is not sent.
    // Without an event there is nothing more to do.
    const error = await this.saveAccount();
    if (error || !orgId || !newcomer.event) return error;
    const details = joinDetails(answers, newcomer.event);
    // Comparing text works because both objects come from `joinDetails`. Equal details spare the
    // request, for instance when the user only steps through the questions.
    if (JSON.stringify(details) === JSON.stringify(joined)) return undefined;
    // The backend takes these only once.
    const photo = details.photo === joined.photo ? undefined : details.photo;
    // An unchanged request is sent as null, an unchanged photo as undefined; all other details go
    // out in full each time.
    const requestSpeakerId = details.requestSpeakerId === joined.requestSpeakerId ? null : details.requestSpeakerId;
    const reply = await firstValueFrom(this.profiles.join(orgId, auth, { ...details, photo, requestSpeakerId }));
    if (!reply.success) return refusalText(reply);
    // Updated only after success, so a failed request leaves the difference in place and the next
    // save sends it again.
    this.joined = details;
    return undefined;
  }

  /** Shows the question after or before the current one of a profile, or another one by its id, and ends after the last one. */
  private turn(to: 1 | -1 | string): Promise<void> | undefined {
    const { newcomer, answers } = this.state.value.flow!;
    const steps = stepsFor(newcomer, answers.category);
    // Going forward from position 4 of five gives 5, going back from position 0 gives -1; neither
    // has a step, so both close the edit. An id that is no longer asked leads to position 0.
    const position = typeof to === 'string' ? positionOf(to, steps) : positionOf(this.history.stepId.value, steps) + to;
    const next = steps[position];
    // Running off either end stores 0, so the next edit starts from the beginning. Closing in
    // between leaves the last stored position, and the edit resumes there.
    this.storage.set(this.leftOffKey, next ? position : 0, 'TAB');
    if (!next) return this.close();
    this.history.replace(next.stepId);
    return undefined;
  }

  private close(): Promise<void> {
    const { orgId } = this;
    return this.way.back(() => (orgId ? this.orgMenu.goto(orgId) : this.home.goHome()));
  }

  /** A failure is shown, and what has failed is sent again with the next step. */
  private async saveAnyway(): Promise<void> {
    const error = await this.saveAccount();
    if (error) void this.errors.showErrorPopup(error);
  }

  /** Returns why the account's answers are not saved. */
  private saveAccount(): Promise<string | undefined> {
    // Each call waits for the one before and works out its changes only then, from the newest
    // answers and the `saved` its predecessor left. Computed earlier, two quick calls could both
    // send the same change.
    return (this.saving = this.saving.then(async () => {
      const { newcomer, answers } = this.state.value.flow!;
      const changes = accountChanges(answers, newcomer, this.saved);
      if (!Object.keys(changes).length) return undefined;
      const error = refusalOf(await lastValueFrom(this.accounts.update(changes)));
      if (error) return error;
      // Reached only on success: after an error `saved` keeps its old values, so the next call
      // finds the same changes again.
      this.saved = { ...this.saved, ...changes };
      if ('firstName' in changes || 'lastName' in changes) void this.suggestSpeakers();
      return undefined;
    }));
  }

  /** The backend finds them by the user's name, which newcomers have only now given. */
  private async suggestSpeakers(): Promise<void> {
    const { orgId, auth } = this;
    if (!orgId) return;
    const prefill = await firstValueFrom(this.profiles.prefill(orgId, auth));
    const speakers = prefill.success ? await this.roles.speakers(orgId, prefill.speakers) : [];
    // Read again after the requests, because the user may have answered more questions meanwhile;
    // spreading an older `flow` would undo those answers.
    const { flow } = this.state.value;
    const event = flow?.newcomer.event;
    // An empty result, which also stands for a failed prefill, keeps the speakers already offered.
    if (event && speakers.length) this.state.update({ flow: { ...flow, newcomer: { ...flow.newcomer, event: { ...event, speakers } } } });
  }

  private show(organization: OrganizationModel): OnboardingView['event'] {
    const { name, logo, isDefaultPhoto, background } = organization;
    return { name, logo: isDefaultPhoto ? undefined : logo, background, dates: eventDates(organization, this.locale) };
  }
}

/**
 * Without a branded edition only the app's own name is shown. The text colour is chosen for
 * contrast: dark on a light background, white otherwise, and no colours at all if the edition has
 * no background colour.
 */
function editionView(edition?: WhitelabelModel): OnboardingView['event'] {
  if (!edition) return { name: appName };
  const { name, logo, backgroundColor: background, backgroundIsLight } = edition;
  return { name, logo, colors: background ? { background, text: backgroundIsLight ? '#222222' : '#ffffff' } : undefined };
}

/** A step that is not asked any more, after a change of the category, counts as the first one. */
function positionOf(stepId: string | undefined, steps: readonly OnboardStep[]): number {
  // `findIndex` gives -1 for an unknown or undefined id, and `Math.max` lifts that to 0. The same
  // holds for an empty list, so callers must still check that a step exists there.
  return Math.max(
    0,
    steps.findIndex((step) => step.stepId === stepId),
  );
}

/**
 * Only the end of the reason counts, so any code ending in `.FORBIDDEN` gets the invitation text.
 * A refusal without a reason falls through to the general wording.
 */
function refusalText(refusal: { readonly reason?: string; readonly message?: string }): string {
  if (!refusal.reason?.endsWith('.FORBIDDEN')) return linkErrorText(refusal);
  return $localize`:@@onboard_lib.join.forbidden:You need an invitation or a ticket of your own for this event.`;
}
