/*
 * Lets a participant change earlier answers question by question, with a save after each submit.
 * Reading the questions sets the baseline of what the event has, and shows the question at which
 * the user left off. A submit stores the answer, sends the account's part and then the event's,
 * and turns to the next question. Moving without a submit first asks the leave guard. Questions
 * replace each other in a single history entry, so the way back within the form is registered with
 * BackService instead.
 */
import { LiveAnnouncer } from '@angular/cdk/a11y';
import { DestroyRef, inject, Injectable } from '@angular/core';
import { BackService } from '@core/leaving/back.service';
import { AccountStorageService } from '@core/session/account-storage.service';
import { UserAction } from '@core/view-model/user-action';
import { LoginDependentHomeRouteService } from '@navigation/guards/login-dependent-home-route.service';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { LeaveGuardService } from '@navigation/history/leave-guard.service';
import { InitialOrgMenuRouteService } from '@navigation/menu/initial-org-menu-route.service';
import { ScreenService } from '@navigation/screens/screen.service';
import { settingsScreens } from '@navigation/screens/settings-lib-route.service';
import type { JoinDetails } from '@repositories/org-profile/org-profile.api';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { combineLatest, firstValueFrom, map, type Observable } from 'rxjs';
import { StepHistory } from '../flow/step-history';
import { titleOf } from '../flow/step-title';
import { joinDetails } from '../flow/steps';
import type { CurrentStep, OnboardingEvent, OnboardingView } from './onboarding-view';
import { joinRefusal, QuestionsService } from './questions.service';

/** Leads participants through the questions that they have answered before, in any order, and saves each answer at once. */
@Injectable()
export class EditProfileViewModel {
  private readonly questions = inject(QuestionsService);
  private readonly profiles = inject(OrgProfileService);
  private readonly history = inject(StepHistory);
  private readonly way = inject(HistoryRouteService);
  private readonly guard = inject(LeaveGuardService);
  private readonly storage = inject(AccountStorageService);
  private readonly orgMenu = inject(InitialOrgMenuRouteService);
  private readonly home = inject(LoginDependentHomeRouteService);
  private readonly screens = inject(ScreenService);
  private readonly backService = inject(BackService);
  private readonly announcer = inject(LiveAnnouncer);

  private readonly orgId = this.questions.params.orgId;
  /** Holds the position of the question at which the user has last ended the changes to this profile. */
  private readonly leftOffKey = `Mivora-profile-question-${this.orgId}` as const;
  /**
   * Two actions, as their errors show in different places: that of starting stands without a
   * question, that of saving belongs to the question on the screen.
   */
  private readonly starting = new UserAction();
  private readonly saving = new UserAction();
  /** What the event has of the answers. */
  private saved: JoinDetails = {};
  /** The position of the question from which the user has gone on: there, the phone's or the browser's Back leaves the form. */
  private first = 0;
  /** The user comes from a question whose answer has just been saved. */
  private isSaved = false;
  /**
   * Does nothing until show() registers a handler, so it can be called at any time.
   */
  private endBack = (): void => undefined;

  readonly view: Observable<OnboardingView> = combineLatest([this.questions.view, this.starting.state, this.saving.state]).pipe(
    map(([{ event, steps, position, common }, starting, { inProgress, error }]) => {
      const step = steps[position];
      // While the questions are being read, or if there are none, only the event and an error of
      // starting can be shown.
      if (!common || !step) return { event, error: starting.error };
      const questions = steps.map((it) => ({ stepId: it.stepId, title: titleOf(it) }));
      const view = { ...common, step, error, isEditing: true, isSaving: inProgress, isSaved: this.isSaved, questions };
      return { event, current: { kind: step.kind, step: view } as CurrentStep };
    }),
  );

  constructor() {
    // The arrow function looks endBack up when the screen goes away. Passing the field itself
    // would bind the initial function, and the last handler would stay registered.
    inject(DestroyRef).onDestroy(() => this.endBack());
    this.start();
  }

  handle(event: OnboardingEvent): void {
    switch (event.type) {
      case 'SUBMIT': {
        // StepHistory makes the step submit also when the user is leaving by the browser's
        // history. Here, that must not count as a wish to save.
        if (this.history.isLeaving) return undefined;
        this.questions.answer(event.answers);
        // Remembered for the time of the save: if the user has moved from question 2 to 4
        // meanwhile, the end of the save must not turn to 3.
        const position = this.questions.positionOf();
        const goOn = () => {
          this.isSaved = true;
          void this.announcer.announce($localize`:@@settings_lib.saved:Saved`);
          return position === this.questions.positionOf() ? this.turn(position + 1) : undefined;
        };
        return this.saving.run(() => this.save(), { done: goOn });
      }
      case 'SKIP':
      case 'LOG_OUT':
        return undefined; // only for newcomers
      case 'BACK':
        // From the first question this gives -1, where there is no step, so turn() closes the
        // form.
        return void this.leaveFor(this.questions.positionOf() - 1);
      case 'GO_TO':
        return void this.leaveFor(this.questions.positionOf(event.stepId), true);
      case 'CLOSE':
        return void this.close();
      case 'TRY_AGAIN':
        return this.start();
      case 'GO_HOME':
        return void this.home.goHome();
    }
  }

  private start(): void {
    this.starting.run(() => this.read());
  }

  private async read(): Promise<string | undefined> {
    const error = await this.questions.read(() => ({ isEditing: true }));
    const { flow, steps } = this.questions;
    if (error || !flow) return error;
    // The event asks for nothing, but shows what the account says.
    if (!steps.length) return void this.screens.replace(settingsScreens.account);
    const { newcomer, answers } = flow;
    // The baseline for save(). Without it, the first submit would be sent to the event even if
    // nothing had changed.
    if (newcomer.event) this.saved = joinDetails(answers, newcomer.event);
    this.show(this.storage.get<number>(this.leftOffKey, 'TAB') ?? 0, true);
    return undefined;
  }

  /** Sends the answers that have changed. Returns why they are not saved. */
  private async save(): Promise<string | undefined> {
    const { newcomer, answers } = this.questions.flow!;
    const { orgId, saved } = this;
    // The account goes first. If it fails, the event is not sent anything, and the next submit
    // tries both again.
    const error = await this.questions.saveAccount();
    if (error || !orgId || !newcomer.event) return error;
    const details = joinDetails(answers, newcomer.event);
    if (JSON.stringify(details) === JSON.stringify(saved)) return undefined;
    // The backend takes these only once.
    const photo = details.photo === saved.photo ? undefined : details.photo;
    // null is what joinDetails uses for no request, so a request that has been sent already is not
    // repeated.
    const requestSpeakerId = details.requestSpeakerId === saved.requestSpeakerId ? null : details.requestSpeakerId;
    const reply = await firstValueFrom(this.profiles.join(orgId, this.questions.auth, { ...details, photo, requestSpeakerId }));
    if (!reply.success) return joinRefusal(reply);
    // Set after a success only, so that a refused change still differs and is sent again. It holds
    // the full details, including a photo left out of the request, or the next comparison would
    // find a difference.
    this.saved = details;
    return undefined;
  }

  private async leaveFor(position: number, isChosen = false): Promise<void> {
    this.saving.clearError();
    if (!(await this.guard.mayLeave())) return;
    this.isSaved = false;
    await this.turn(position, isChosen);
  }

  /** Shows another question, and ends after the last one. */
  private turn(position: number, isChosen = false): Promise<void> | undefined {
    const next = this.questions.steps[position];
    // Past the end, 0 is stored: with five questions, going on from position 4 asks for 5, finds
    // none, and the next visit begins at the first question.
    this.storage.set(this.leftOffKey, next ? position : 0, 'TAB');
    if (!next) return this.close();
    this.show(position, isChosen);
    return undefined;
  }

  private show(position: number, isFirst: boolean): void {
    // The former handler has to go before another is registered, or one Back would be handled
    // twice.
    this.endBack();
    // Chosen at 3, first is 3. Going on to 4 registers a handler, so that Back returns to 3;
    // there, none is registered and Back leaves. The form's own way back to 2 lowers first to 2.
    this.first = isFirst ? position : Math.min(this.first, position);
    if (position > this.first) this.endBack = this.backService.closes(() => this.handle({ type: 'BACK' }));
    this.history.replace(this.questions.steps[position]?.stepId);
  }

  private close(): Promise<void> {
    const { orgId } = this;
    return this.way.back(() => (orgId ? this.orgMenu.goto(orgId) : this.home.goHome()));
  }
}
