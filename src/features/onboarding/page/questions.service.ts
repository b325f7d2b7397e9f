/*
 * Holds the questions of the page with their answers, and keeps the account up to date with those
 * that belong to it. A caller first runs `read`, which loads the account and, if there is one, the
 * event, and ends in `begin`, where the baseline `saved` and the `flow` are set. After that
 * `answer` changes the flow, `steps` and `positionOf` are derived from it and from the step
 * history, and `view` publishes the result. `saveAccount` sends what differs and needs a flow to
 * exist; moving between steps and joining the event are left to the caller.
 */
import { DestroyRef, inject, Injectable } from '@angular/core';
import { DEPLOYMENT } from '@core/config/deployment';
import { LocaleService } from '@core/locale/locale.service';
import { type Refusal, refusalWords } from '@core/requests/refusal';
import { LoginService } from '@core/session/login.service';
import { outcomeError } from '@core/view-model/user-action';
import { ViewState } from '@core/view-model/view-state';
import type { OnboardingParams } from '@navigation/onboarding/onboarding-state';
import { ClosedDownLibRouteService } from '@navigation/screens/closed-down-lib-route.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { ApplyOrgThemeService } from '@navigation/theme/apply-org-theme.service';
import type { AccountModel } from '@repositories/account/account-model';
import type { AccountChanges } from '@repositories/account/account.api';
import { AccountService } from '@repositories/account/account.service';
import { OrgAccessAuthorizationService } from '@repositories/org-access/org-access-authorization.service';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { openDates } from '@repositories/organization/event-dates';
import { type OrganizationModel, OrganizationService } from '@repositories/organization/organization.service';
import { WhitelabelConfigService } from '@repositories/whitelabel/whitelabel-config.service';
import type { WhitelabelModel } from '@repositories/whitelabel/whitelabel-model';
import { combineLatest, firstValueFrom, lastValueFrom, map, type Observable } from 'rxjs';
import type { Answers, OnboardStep, StepView } from '../flow/onboard-step';
import { RolesService } from '../flow/roles.service';
import { StepHistory } from '../flow/step-history';
import { accountChanges, countryCode, knownAnswers, type Newcomer, stepsFor } from '../flow/steps';
import type { OnboardingView } from './onboarding-view';

/**
 * Both parts are set together by `begin`, so code that has a flow can rely on having the newcomer
 * and the answers.
 */
interface Flow {
  readonly newcomer: Newcomer;
  readonly answers: Answers;
}

interface QuestionsView {
  readonly event: OnboardingView['event'];
  readonly steps: readonly OnboardStep[];
  /** The position of the current one. */
  readonly position: number;
  /** What every step shows; undefined until the questions are known. */
  readonly common?: Omit<StepView, 'step'>;
}

const appName = $localize`:@@app.name:Mivora`;

/** The questions and their answers, which live only as long as the page. The account gets its own answers from here. */
@Injectable()
export class QuestionsService {
  private readonly accounts = inject(AccountService);
  private readonly profiles = inject(OrgProfileService);
  private readonly organizations = inject(OrganizationService);
  private readonly access = inject(OrgAccessAuthorizationService);
  private readonly login = inject(LoginService);
  private readonly closedDown = inject(ClosedDownLibRouteService);
  private readonly theme = inject(ApplyOrgThemeService);
  private readonly roles = inject(RolesService);
  private readonly history = inject(StepHistory);
  private readonly edition = editionView(inject(WhitelabelConfigService).whitelabel);
  private readonly introVideos = inject(DEPLOYMENT).introVideos;
  private readonly locale = inject(LocaleService).acceptLanguage();

  /**
   * Initialised before `auth` and used by it, so the order of these two fields matters.
   */
  readonly params: OnboardingParams = injectScreen().params;
  readonly auth = { orgId: this.params.orgId, hyperlink: this.params.hyperlink, conferenceCode: this.params.conferenceCode };
  private readonly state = new ViewState<{ readonly organization?: OrganizationModel; readonly flow?: Flow }>({});
  /** What the account has of the answers. */
  private saved: AccountChanges = {};
  /** The event does not let the user in, which another try would not change. */
  isRefused = false;
  /**
   * The last account save in the queue; the next one starts when it has settled.
   */
  private saving: Promise<string | undefined> = Promise.resolve(undefined);

  /**
   * The step id is not taken from the combined values: it is listed so that a change of step
   * triggers a new view, while `positionOf` reads the id itself.
   */
  readonly view: Observable<QuestionsView> = combineLatest([this.state, this.history.stepId]).pipe(
    map(([{ organization, flow }]) => {
      const { steps } = this;
      const position = this.positionOf();
      // Before the questions are known, `steps` is empty and `position` is 0, so a position alone
      // does not prove that there is a step. `common` is undefined for as long as that lasts.
      return {
        event: organization ? this.show(organization) : this.params.orgId ? undefined : this.edition,
        steps,
        position,
        common: flow && {
          progress: { count: position + 1, total: steps.length },
          answers: flow.answers,
          organization: flow.newcomer.event?.organization,
          profile: flow.newcomer.event?.profile,
        },
      };
    }),
  );

  constructor() {
    // Withdraws the event that `read` announces to the theme service, so it does not outlast the
    // page.
    inject(DestroyRef).onDestroy(() => this.theme.joining.next(undefined));
  }

  /** Undefined until all is read that the questions depend on. */
  get flow(): Flow | undefined {
    return this.state.value.flow;
  }

  /** Some depend on the answers so far. */
  get steps(): readonly OnboardStep[] {
    // Computed anew on each access and not stored, so a changed category takes effect at once.
    // Positions taken before such a change may no longer fit.
    return this.flow ? stepsFor(this.flow.newcomer, this.flow.answers.category) : [];
  }

  /** Without an id, that of the current one. A step that is not asked any more, after a change of the category, counts as the first one. */
  positionOf(stepId = this.history.stepId.value): number {
    // Turns the -1 of an unknown id into 0. With steps A, B and C, the id of C gives 2, and that
    // of a dropped step D gives 0.
    return Math.max(
      0,
      this.steps.findIndex((step) => step.stepId === stepId),
    );
  }

  /** Reads all that the questions depend on. Returns why that is not possible. */
  async read(about: (account: AccountModel) => Omit<Newcomer, 'account' | 'event'>): Promise<string | undefined> {
    // `about` supplies the rest of the newcomer from the account, which is why it is a function:
    // the account is not known until the requests below are done.
    const { auth } = this;
    const { orgId } = auth;
    const reading = this.accounts.known();
    // Without an event only the account is needed, and `isRefused` is left as it was.
    if (!orgId) return this.begin(await reading, about);

    const [account, event, prefill] = await Promise.all([
      reading,
      firstValueFrom(this.organizations.authorized(auth)),
      firstValueFrom(this.profiles.prefill(orgId, auth)),
    ]);
    // A reply that fails with a reason counts as a refusal; one without a reason, such as a
    // failure that names none, leaves this false. It is set anew for each event read, before the
    // first return that depends on the replies.
    this.isRefused = [event, prefill].some((reply) => !reply.success && reply.reason);
    if (!event.success) return joinRefusal(event);
    const { organization } = event;
    this.access.setAuth(orgId, auth);
    // Published before the remaining checks, so the event's name and logo can show while the roles
    // are still loading, and also beside an error.
    this.state.update({ organization });
    this.theme.joining.next(orgId);
    // Ends without an error and without a flow, as the user is led to another screen. Admins of
    // the event or of the app are let through.
    if (organization?.isDisabled && !organization.iAmAdmin && !this.login.isAdmin()) return void this.closedDown.gotoOrgDisabled(orgId);
    if (!prefill.success) return joinRefusal(prefill);
    if (!organization) return refusalWords({});
    const { orgProfile: profile, constraint, vendors } = prefill;
    // Both lists load side by side. Employers are requested only where users select their vendor
    // themselves.
    const [employers, speakers] = await Promise.all([
      vendors?.isSelfSelect ? this.roles.employers(orgId, vendors.current) : [],
      this.roles.speakers(orgId, prefill.speakers),
    ]);
    const introVideoUrl = this.introVideos[orgId];
    return this.begin(account, about, { organization, profile, constraint, vendors, employers, speakers, introVideoUrl });
  }

  private begin(account: AccountModel | undefined, about: Parameters<typeof this.read>[0], event?: Newcomer['event']): string | undefined {
    if (!account) return refusalWords({});
    const newcomer: Newcomer = { account, event, ...about(account) };
    const answers = knownAnswers(newcomer);
    const { firstName, lastName, jobTitle, companyName, location, country, workingDay } = account;
    const { website } = answers.links;
    // What the account already has, in the form in which `accountChanges` receives it later. It
    // must be set along with the flow; otherwise the first save would compare with an empty
    // baseline.
    this.saved = { firstName, lastName, jobTitle, companyName, location, country: countryCode(country), website, workingDay };
    this.state.update({ flow: { newcomer, answers } });
    return undefined;
  }

  /**
   * Only the given answers are replaced, the others stay. Nothing is sent from here: the caller
   * decides when to run `saveAccount`.
   */
  answer(answers: Partial<Answers>): void {
    const { flow } = this;
    if (flow) this.state.update({ flow: { ...flow, answers: { ...flow.answers, ...answers } } });
  }

  /** Returns why the account's answers are not saved. */
  saveAccount(): Promise<string | undefined> {
    // Chained to the save before it, so the changes are worked out from the answers and the
    // baseline as they are when its turn comes. With nothing changed, it ends without a request.
    return (this.saving = this.saving.then(async () => {
      const { newcomer, answers } = this.flow!;
      const changes = accountChanges(answers, newcomer, this.saved);
      if (!Object.keys(changes).length) return undefined;
      const error = outcomeError(await lastValueFrom(this.accounts.update(changes)));
      if (error) return error;
      // Skipped after an error, so the same changes are found again by the next call.
      this.saved = { ...this.saved, ...changes };
      // Runs on its own, so the save does not wait for the new suggestions.
      if ('firstName' in changes || 'lastName' in changes) void this.suggestSpeakers();
      return undefined;
    }));
  }

  /** The backend finds them by the user's name, which newcomers have only now given. */
  private async suggestSpeakers(): Promise<void> {
    const { orgId } = this.auth;
    if (!orgId) return;
    const prefill = await firstValueFrom(this.profiles.prefill(orgId, this.auth));
    const speakers = prefill.success ? await this.roles.speakers(orgId, prefill.speakers) : [];
    // Taken after the requests and not before, so that answers given in the meantime survive the
    // update below.
    const { flow } = this;
    const event = flow?.newcomer.event;
    if (event && speakers.length) this.state.update({ flow: { ...flow, newcomer: { ...flow.newcomer, event: { ...event, speakers } } } });
  }

  private show(organization: OrganizationModel): OnboardingView['event'] {
    const { name, logo, isDefaultPhoto, background } = organization;
    // A default photo is left out, so the view can tell that the event has no logo of its own.
    return { name, logo: isDefaultPhoto ? undefined : logo, background, dates: openDates(organization, this.locale) };
  }
}

function editionView(edition?: WhitelabelModel): OnboardingView['event'] {
  if (!edition) return { name: appName };
  const { name, logo, backgroundColor: background, backgroundIsLight } = edition;
  // Colours exist only with a background colour; the text is then dark on a light one and white on
  // a dark one.
  return { name, logo, colors: background ? { background, text: backgroundIsLight ? '#222222' : '#ffffff' } : undefined };
}

/** Why the event does not let the user in. */
export function joinRefusal(refusal: Refusal): string {
  // Tests only the ending of the reason, so the part before `.FORBIDDEN` may vary. All other
  // refusals, and those without a reason, get the general words.
  if (!refusal.reason?.endsWith('.FORBIDDEN')) return refusalWords(refusal);
  return $localize`:@@onboard_lib.join.forbidden:You need an invitation or a ticket of your own for this event.`;
}
