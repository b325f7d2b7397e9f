import { DestroyRef, inject, Injectable } from '@angular/core';
import { DEPLOYMENT } from '@core/config/deployment';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { linkErrorText } from '@core/hyperlinks/hyperlink-error';
import { LocaleService } from '@core/locale/locale.service';
import { LoginService } from '@core/session/login.service';
import { UserAction } from '@core/view-model/user-action';
import { ViewState } from '@core/view-model/view-state';
import { LoginDependentHomeRouteService } from '@navigation/guards/login-dependent-home-route.service';
import { InitialOrgMenuRouteService } from '@navigation/menu/initial-org-menu-route.service';
import { SplashScreenService } from '@navigation/mobile/splash-screen.service';
import { FirebasePushPermissionService } from '@navigation/notifications/firebase-push-permission.service';
import { OnboardLibRouteService } from '@navigation/onboarding/onboard-lib-route.service';
import type { OnboardingParams } from '@navigation/onboarding/onboarding-state';
import { PhoneAppOfferService } from '@navigation/onboarding/phone-app-offer.service';
import { HomeLibRouteService } from '@navigation/screens/home-lib-route.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { ApplyOrgThemeService } from '@navigation/theme/apply-org-theme.service';
import type { AccountChanges } from '@repositories/account/account.api';
import { AccountService } from '@repositories/account/account.service';
import { OrgAccessAuthorizationService } from '@repositories/org-access/org-access-authorization.service';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { eventDates } from '@repositories/organization/event-dates';
import { type OrganizationModel, OrganizationService } from '@repositories/organization/organization.service';
import { WhitelabelConfigService } from '@repositories/whitelabel/whitelabel-config.service';
import type { WhitelabelModel } from '@repositories/whitelabel/whitelabel-model';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { combineLatest, firstValueFrom, map, type Observable } from 'rxjs';
import type { Answers, OnboardStep, StepEvent, StepView } from '../flow/onboard-step';
import { StepHistory } from '../flow/step-history';
import { accountChanges, joinDetails, knownAnswers, type Newcomer, stepsFor } from '../flow/steps';

/** One step with its view, in a form that a template can tell apart by `kind`. */
export type CurrentStep = { [K in OnboardStep['kind']]: { readonly kind: K; readonly step: StepView<K> } }[OnboardStep['kind']];

export interface OnboardingView {
  /** What the user joins: the event, once it is known, or the branded edition, or Mivora itself. */
  readonly event?: {
    readonly name: string;
    readonly dates?: string;
    readonly logo?: string;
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

/** Asks the questions one by one, and joins the event with the answers. They live only as long as the page. */
@Injectable()
export class OnboardingViewModel {
  private readonly accounts = inject(AccountService);
  private readonly profiles = inject(OrgProfileService);
  private readonly organizations = inject(OrganizationService);
  private readonly access = inject(OrgAccessAuthorizationService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly login = inject(LoginService);
  private readonly routes = inject(OnboardLibRouteService);
  private readonly orgMenu = inject(InitialOrgMenuRouteService);
  private readonly home = inject(LoginDependentHomeRouteService);
  private readonly links = inject(HomeLibRouteService);
  private readonly pushPermission = inject(FirebasePushPermissionService);
  private readonly theme = inject(ApplyOrgThemeService);
  private readonly history = inject(StepHistory);
  private readonly phoneApp = inject(PhoneAppOfferService);
  private readonly device = inject(DeviceDetectService);
  private readonly splashes = inject(SplashScreenService);
  private readonly edition = editionView(inject(WhitelabelConfigService).whitelabel);
  private readonly introVideos = inject(DEPLOYMENT).introVideos;
  private readonly locale = inject(LocaleService).acceptLanguage();

  private readonly params: OnboardingParams = injectScreen().params;
  private readonly orgId = this.params.orgId;
  private readonly auth = { orgId: this.orgId, hyperlink: this.params.hyperlink, conferenceCode: this.params.conferenceCode };
  private readonly state = new ViewState<{
    readonly organization?: OrganizationModel;
    readonly flow?: { readonly newcomer: Newcomer; readonly answers: Answers };
    /** There are no more questions, even if the next screen cannot be opened. */
    readonly hasJoined?: boolean;
  }>({});
  private readonly starting = new UserAction();
  private readonly joining = new UserAction();
  /** What the account has of the answers. */
  private saved: AccountChanges = {};
  private saving = Promise.resolve();

  readonly view: Observable<OnboardingView> = combineLatest([
    this.state,
    this.history.stepId,
    this.starting.state,
    this.joining.state,
  ]).pipe(
    map(([{ organization, flow, hasJoined }, stepId, starting, joining]) => {
      const event = organization ? this.show(organization) : this.orgId ? undefined : this.edition;
      if (!flow) return { event, error: starting.error };
      const { newcomer, answers } = flow;
      const steps = hasJoined ? [] : stepsFor(newcomer, answers.category);
      const count = positionOf(stepId, steps) + 1;
      const step = joining.inProgress ? ({ kind: 'JOINING', stepId: 'JOINING' } as const) : steps[count - 1];
      if (!step) return { event, error: joining.error };
      const view: StepView = {
        step,
        progress: { count, total: steps.length },
        error: joining.error,
        answers,
        organization: newcomer.event?.organization,
        profile: newcomer.event?.profile,
      };
      return { event, current: { kind: step.kind, step: view } as CurrentStep };
    }),
  );

  constructor() {
    inject(DestroyRef).onDestroy(() => this.theme.joining.next(undefined));
    this.start();
  }

  handle(event: OnboardingEvent): void {
    switch (event.type) {
      case 'SUBMIT':
        this.answer(event.answers);
        return this.goOn();
      case 'SKIP':
        return this.goOn();
      case 'BACK':
        this.joining.clearError();
        return this.history.back();
      case 'TRY_AGAIN':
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
    const reading = this.accounts.known();
    if (!orgId) return this.begin({ account: await reading });

    const [account, event, prefill] = await Promise.all([
      reading,
      firstValueFrom(this.organizations.authorized(auth)),
      firstValueFrom(this.profiles.prefill(orgId, auth)),
    ]);
    if (!event.success) return refusalText(event);
    const { organization } = event;
    this.access.setAuth(orgId, auth);
    this.state.update({ organization });
    this.theme.joining.next(orgId);
    if (organization?.isDisabled && !organization.iAmAdmin && !this.login.isAdmin()) return void this.routes.gotoBlockDisabled(orgId);
    if (!prefill.success) return refusalText(prefill);
    if (!organization) return linkErrorText({});
    const { orgProfile: profile, constraint, vendors } = prefill;
    return this.begin({ account, event: { organization, profile, constraint, vendors, introVideoUrl: this.introVideos[orgId] } });
  }

  private begin({ account, event }: Partial<Newcomer>): string | undefined {
    if (!account) return linkErrorText({});
    const newcomer = { account, event, isKnown: this.params.only === 'PHONE_APP', isPhoneAppOffered: this.phoneApp.isDue() };
    const answers = knownAnswers(newcomer);
    const { firstName, lastName, jobTitle, companyName, location, workingDay } = account;
    this.saved = { firstName, lastName, jobTitle, companyName, location, workingDay };
    this.state.update({ flow: { newcomer, answers } });
    if (!stepsFor(newcomer, answers.category).length) this.join();
    return undefined;
  }

  private answer(answers: Partial<Answers>): void {
    const { flow } = this.state.value;
    if (flow) this.state.update({ flow: { ...flow, answers: { ...flow.answers, ...answers } } });
  }

  private goOn(): void {
    const { flow } = this.state.value;
    if (!flow || this.joining.inProgress || this.history.isLeaving) return;
    this.joining.clearError();
    void this.saveAccount();
    const steps = stepsFor(flow.newcomer, flow.answers.category);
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
    await this.saveAccount();
    if (orgId && newcomer.event && !hasJoined) {
      const joined = await firstValueFrom(this.profiles.join(orgId, auth, joinDetails(answers, newcomer.event)));
      if (!joined.success) return refusalText(joined);
      // Reads the event anew: a participant may see more of it than a visitor.
      await firstValueFrom(this.organizations.authorized({ orgId }));
    }
    this.state.update({ hasJoined: true });
    // The user enters even if this fails: the questions then come again at the next start.
    if (!newcomer.account.isFirstRunComplete) await this.errors.follow(this.accounts.update({ isFirstRunComplete: true }));
    await this.pushPermission.maybeRequestPushPermission();
    await this.history.rewind();
    const { next } = this.params;
    if (orgId && !next && this.device.isPhone) this.splashes.show(orgId);
    await (next ? this.links.gotoHyperlinkAction(next) : orgId ? this.orgMenu.goto(orgId) : this.home.goHome());
    return undefined;
  }

  /** A failure is shown, and what has failed is sent again with the next step. */
  private saveAccount(): Promise<void> {
    return (this.saving = this.saving.then(async () => {
      const { newcomer, answers } = this.state.value.flow!;
      const changes = accountChanges(answers, newcomer, this.saved);
      if (!Object.keys(changes).length) return;
      if (await this.errors.follow(this.accounts.update(changes))) this.saved = { ...this.saved, ...changes };
    }));
  }

  private show(organization: OrganizationModel): OnboardingView['event'] {
    const { name, logo, isDefaultPhoto, background } = organization;
    return { name, logo: isDefaultPhoto ? undefined : logo, background, dates: eventDates(organization, this.locale) };
  }
}

function editionView(edition?: WhitelabelModel): OnboardingView['event'] {
  if (!edition) return { name: appName };
  const { name, logo, backgroundColor: background, backgroundIsLight } = edition;
  return { name, logo, colors: background ? { background, text: backgroundIsLight ? '#222222' : '#ffffff' } : undefined };
}

/** A step that is not asked any more, after a change of the category, counts as the first one. */
function positionOf(stepId: string | undefined, steps: readonly OnboardStep[]): number {
  return Math.max(
    0,
    steps.findIndex((step) => step.stepId === stepId),
  );
}

function refusalText(refusal: { readonly reason?: string; readonly message?: string }): string {
  if (!refusal.reason?.endsWith('.FORBIDDEN')) return linkErrorText(refusal);
  return $localize`:@@onboard_lib.join.forbidden:You need an invitation or a ticket of your own for this event.`;
}
