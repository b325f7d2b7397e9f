/*
 * Drives the two view models of the onboarding page without drawing it, against a fake backend and
 * fake navigation. A test calls open with route parameters and with what the backend knows, sends
 * events through handle, and then checks the latest view, the recorded requests and the navigation
 * mocks. Replies come from a table by URL; an entry in refusals replaces the reply to one call and
 * is then used up, so that a second attempt meets the normal reply. Requests, refusals and storage
 * are emptied before each test but outlast a reset of the TestBed, which is how a restart is
 * played.
 */
import { PlatformLocation } from '@angular/common';
import { ErrorHandler } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { BackService } from '@core/leaving/back.service';
import { log } from '@core/log/logger';
import type { Call } from '@core/requests/call';
import { TranslatedText } from '@core/locale/translated-text.api';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { WantedPlaceService } from '@core/session/wanted-place.service';
import { encodeJwt } from '@core/session/jwt.testing';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { Day } from '@core/time/day.api';
import { LoginDependentHomeRouteService } from '@navigation/guards/login-dependent-home-route.service';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { LeaveGuardService } from '@navigation/history/leave-guard.service';
import { InitialOrgMenuRouteService } from '@navigation/menu/initial-org-menu-route.service';
import { SplashScreenService } from '@navigation/mobile/splash-screen.service';
import { ChannelService } from '@navigation/notifications/channel.service';
import type { OnboardingParams } from '@navigation/onboarding/onboarding-state';
import { ClosedDownLibRouteService } from '@navigation/screens/closed-down-lib-route.service';
import { LoginCodeLibRouteService } from '@navigation/screens/login-code-lib-route.service';
import { ApplyOrgThemeService } from '@navigation/theme/apply-org-theme.service';
import { ScreenService } from '@navigation/screens/screen.service';
import { settingsScreens } from '@navigation/screens/settings-lib-route.service';
import { accountApi, type AccountJson } from '@repositories/account/account.api';
import { filofaxApi } from '@repositories/filofax/filofax.api';
import { orgProfileApi } from '@repositories/org-profile/org-profile.api';
import { orgTextApi } from '@repositories/org-text/org-text.api';
import { organizationApi, type OrganizationJson } from '@repositories/organization/organization.api';
import { ticketAccessApi } from '@repositories/ticket/ticket-access.api';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { UIRouter } from '@uirouter/angular';
import { BehaviorSubject, filter, firstValueFrom, Subject } from 'rxjs';
import { StepHistory } from '../flow/step-history';
import { EditProfileViewModel } from './edit-profile.view-model';
import { JoinViewModel } from './join.view-model';
import type { OnboardingEvent, OnboardingView } from './onboarding-view';
import { QuestionsService } from './questions.service';

/**
 * The account in each reply unless a test overrides fields. It has no last name and its first run
 * is over, so tests for newcomers must set isFirstRunComplete to false.
 */
const nina: AccountJson = { accountId: 'nina', profileId: 'nina', firstName: 'Nina', isFirstRunComplete: true };
/**
 * A failure with a reason, which the view models turn into a sentence of their own. Failures with
 * a message, as in other tests, are shown in the words of the backend.
 */
const refused = (reason: string) => ({ success: false, reason });
/**
 * Serves both as the route parameters and as the expected auth of the join request.
 */
const invitation = { orgId: 'expo', hyperlink: 'token' };

describe('the way through the questions', () => {
  // Created once for all tests, so their calls add up until beforeEach clears them.
  const [goto, goHome, gotoOrgDisabled, gotoAddCode, back, replace] = [vi.fn(), vi.fn(), vi.fn(), vi.fn(), vi.fn(), vi.fn()];
  // Each call that reaches the fake backend, in order, the refused ones included.
  let requests: (readonly [url: string, request: object])[];
  /** What the backend answers in place of success, once each. */
  let refusals: Map<string, object>;

  beforeEach(() => {
    vi.clearAllMocks();
    // Storage outlives a TestBed, so a test could otherwise begin with the login or the
    // half-finished answers of the one before.
    localStorage.clear();
    for (const level of ['debug', 'error'] as const) vi.spyOn(log, level).mockReturnValue();
    [requests, refusals] = [[], new Map()];
  });
  // Undoes the spies on prototypes, which would otherwise still be in force for the services of
  // the next test.
  afterEach(() => vi.restoreAllMocks());

  // What differs in the backend's replies from the default: nina, already a member of an event
  // that lets her edit her account.
  interface Known {
    readonly event?: Partial<OrganizationJson>;
    readonly account?: AccountJson;
    readonly isExisting?: boolean;
    readonly speakers?: readonly string[];
  }

  // Builds a new injector, logs nina in, starts the view model that fits the parameters and waits
  // for the first replies. To call it twice in one test, reset the testing module in between,
  // since a TestBed cannot be configured once something has been injected.
  async function open(params: OnboardingParams, { event, account, isExisting = true, speakers }: Known = {}) {
    // The spread is shallow: an event with its own menuConfig replaces the whole object, so
    // editAccount must be given again there.
    const organization = { orgId: 'expo', mtime: 1, menuConfig: { editAccount: true }, ...event };
    const profile = { profileId: 'nina', mtime: 1, keywords: [] };
    // A URL without an entry gets a bare success, because spreading undefined adds nothing.
    const replies: Readonly<Record<string, object>> = {
      [accountApi.read.url]: { ...nina, ...account },
      [accountApi.update.url]: { ...nina, ...account },
      [filofaxApi.read.url]: { organizations: [] },
      [organizationApi.readAuth.url]: { organization },
      [orgProfileApi.prefill.url]: { orgId: 'expo', profile, constraint: { isExisting }, speakers },
      [orgProfileApi.read.url]: { profileById: { hana: { success: true, model: { profileId: 'hana', mtime: 1 } } } },
      [orgProfileApi.join.url]: { profile },
      [orgTextApi.read.url]: { orgTextById: { expo: { success: true, model: { orgId: 'expo', mtime: 1, privacyPolicy: '/privacy' } } } },
    };
    const answer = ({ url }: Call<object, object>, request: object) => {
      // Recorded before the refusal is looked up, so a refused join and its repetition count as
      // two requests.
      requests.push([url, request]);
      const refusal = refusals.get(url);
      // Removed before it is returned, so the next call to the same URL gets the normal reply.
      refusals.delete(url);
      return refusal ?? { success: true, ...replies[url] };
    };
    // The page provides the view models, QuestionsService and StepHistory itself; as no page is
    // created here, they have to be listed. The router is reduced to its parameters, and the
    // services that lead elsewhere to mocks that record the call.
    TestBed.configureTestingModule({
      providers: [
        ...provideStoreWith(answer),
        EditProfileViewModel,
        JoinViewModel,
        QuestionsService,
        StepHistory,
        { provide: ChannelService, useValue: {} },
        { provide: UIRouter, useValue: { globals: { current: {}, params }, transitionService: {} } },
        { provide: ApplyOrgThemeService, useValue: { joining: new BehaviorSubject(undefined) } },
        { provide: InitialOrgMenuRouteService, useValue: { goto } },
        { provide: LoginDependentHomeRouteService, useValue: { goHome } },
        { provide: ClosedDownLibRouteService, useValue: { gotoOrgDisabled } },
        { provide: LoginCodeLibRouteService, useValue: { gotoAddCode } },
        { provide: HistoryRouteService, useValue: { back } },
        { provide: ScreenService, useValue: { replace } },
        { provide: LeaveGuardService, useValue: { mayLeave: () => Promise.resolve(true) } },
      ],
    });
    // Must come before the view model is injected, so that it finds a login when it starts.
    TestBed.inject(AuthPersistenceService).setAuthStr(encodeJwt({ accountId: 'nina', profileId: 'nina', scope: ['LOGIN'] }));
    // The same choice as in the page component.
    const viewModel = TestBed.inject<EditProfileViewModel | JoinViewModel>(
      params.only === 'PROFILE' ? EditProfileViewModel : JoinViewModel,
    );
    let view: OnboardingView = {};
    viewModel.view.subscribe((it) => (view = it));
    // A timer runs after the promise callbacks that are already queued, so replies that resolve at
    // once have been worked through by then. What takes longer needs vi.waitFor.
    const settled = () => new Promise((resolve) => setTimeout(resolve));
    await settled();
    return {
      // A getter, because the view is replaced with each emission: page.view is up to date, while
      // a copy taken earlier stays as it was.
      get view() {
        return view;
      },
      get step() {
        return view.current?.kind;
      },
      // Sends the events one after the other and lets each settle, so that the next meets the step
      // that follows. Called without events it just waits.
      async handle(...events: OnboardingEvent[]) {
        for (const event of events) {
          viewModel.handle(event);
          await settled();
        }
        await settled();
      },
    };
  }

  // The bodies of the requests to one URL, in the order they were sent; an empty list if there
  // were none.
  const sent = ({ url }: { readonly url: string }) => requests.flatMap(([to, request]) => (to === url ? [request] : []));
  // The const assertion keeps the type as the literal SUBMIT, without which the object would not
  // fit the union of events.
  const submit = (answers: object) => ({ type: 'SUBMIT', answers }) as const;
  const skip = { type: 'SKIP' } as const;
  const photo = { tempFileId: 'p1', isForAccount: false, url: '' };

  it('leads into the event, with the name in the account and the picture in the profile', async () => {
    // Spied on the prototype, since the instance does not exist before open builds the injector.
    vi.spyOn(DeviceDetectService.prototype, 'isPhone', 'get').mockReturnValue(true);
    const page = await open(invitation);
    expect(page.step).toBe('NAME');
    // The three events answer NAME, skip the question about work and answer PHOTO. The first name
    // is Nina already, so the account gets the last name alone; the picture travels with the join
    // as p1, the id of its uploaded file.
    await page.handle(submit({ name: { firstName: 'Nina', lastName: 'Caruana' } }), skip, submit({ photo }));
    expect(sent(accountApi.update)).toEqual([{ lastName: 'Caruana' }]);
    expect(sent(orgProfileApi.join)).toEqual([expect.objectContaining({ orgId: 'expo', auth: invitation, photo: 'p1' })]);
    expect(goto).toHaveBeenCalledExactlyOnceWith('expo');
    expect(await firstValueFrom(TestBed.inject(SplashScreenService).splash)).toMatchObject({ orgId: 'expo' });
  });

  it('shows the terms of the event beside the button that joins it', async () => {
    const page = await open(invitation, { isExisting: false });
    const shown = () => page.view.current!.step;
    // The body checks that a step before the last shows no terms, and the update clause then skips
    // it. The loop ends at the last step, where count equals total.
    for (; shown().progress.count < shown().progress.total; await page.handle(skip)) expect(shown().terms).toBeUndefined();
    // The terms come from a request of their own, so they may arrive after the step is drawn.
    await vi.waitFor(() => expect(shown().terms?.privacyPolicy).toContain('/privacy'));
  });

  it('keeps all answers when the join is refused, and says why', async () => {
    const page = await open(invitation);
    refusals.set(orgProfileApi.join.url, refused('JoinOrganizationReason.HYPERLINK_EXPIRED'));
    await page.handle(skip, skip, submit({ photo }));
    expect(page.view.current).toMatchObject({ kind: 'PHOTO', step: { error: 'Link expired.', answers: { photo } } });
    expect(goto).not.toHaveBeenCalled();
    // Skipping does not discard the picture submitted before: the second join, at index 1 after
    // the refused one, still carries p1.
    await page.handle(skip);
    expect(sent(orgProfileApi.join)[1]).toMatchObject({ photo: 'p1' });
    expect(goto).toHaveBeenCalledOnce();
  });

  it('sends an answer for the account again with the next step, and enters also without it', async () => {
    const showErrorPopup = vi.spyOn(ErrorNotificationService.prototype, 'showErrorPopup').mockResolvedValue();
    const page = await open(invitation);
    // An outage with an uncertain outcome does not hold up the questions. The first skip sends the
    // last name again and succeeds, so the second skip has nothing left to send: two updates in
    // all.
    refusals.set(accountApi.update.url, { success: false, message: 'Not now', isUncertain: true, isOutage: true });
    await page.handle(submit({ name: { firstName: 'Nina', lastName: 'Caruana' } }));
    expect(showErrorPopup).toHaveBeenCalledExactlyOnceWith('Not now');
    await page.handle(skip, skip);
    expect(sent(accountApi.update)).toEqual([{ lastName: 'Caruana' }, { lastName: 'Caruana' }]);
    expect(goto).toHaveBeenCalledOnce();
  });

  it('ends the first run; without an event, every picture is for the account, and one can join an event next', async () => {
    const page = await open({}, { account: { isFirstRunComplete: false } });
    // The photo says isForAccount false, yet without an event there is no profile to hold it, so
    // it goes to the account. The end of the first run follows as a separate update.
    await page.handle(skip, skip, submit({ photo }));
    expect(sent(accountApi.update)).toEqual([{ photo: 'p1' }, { isFirstRunComplete: true }]);
    expect(sent(orgProfileApi.join)).toEqual([]);
    expect(goHome).toHaveBeenCalledOnce();
    expect(gotoAddCode).toHaveBeenCalledOnce();
  });

  it("returns with the browser's Back, and asks what a newly chosen category is asked", async () => {
    // The text question depends on the category press. With editAccount false the questions about
    // the person drop out, so the total is 1 at first and 2 once press is chosen.
    const onboardForm = [{ kind: 'OnboardFormCategory' }, { kind: 'OnboardFormText', when: ['press'] }] as const;
    const page = await open(invitation, { event: { menuConfig: { editAccount: false }, onboardForm } });
    expect(page.view.current?.step.progress).toEqual({ count: 1, total: 1 });
    await page.handle(submit({ category: 'press' }));
    expect(page.view.current).toMatchObject({ kind: 'OnboardFormText', step: { progress: { count: 2, total: 2 } } });
    // Nothing is awaited afterwards, so the step has to change within the call itself.
    TestBed.inject(PlatformLocation).back();
    expect(page.step).toBe('OnboardFormCategory');
  });

  it.each([
    [organizationApi.readAuth, 'ReadAuthOrganizationReason.HYPERLINK_INVALID', 'Link invalid.'],
    [orgProfileApi.prefill, 'PrefillOrgProfileReason.FORBIDDEN', 'You need an invitation or a ticket of your own for this event.'],
  ])('says why it cannot begin, and tries again: $url', async ({ url }, reason, error) => {
    // Set before open, because both calls belong to the start. The refusal is used up there, so
    // TRY_AGAIN gets through to the first question.
    refusals.set(url, refused(reason));
    const page = await open(invitation);
    expect(page.view).toMatchObject({ error });
    await page.handle({ type: 'TRY_AGAIN' });
    expect(page.step).toBe('NAME');
  });

  it('goes on after a restart with the answers that only the event gets, until it has them', async () => {
    const days = { startDay: [2026, 'JUN', 17], endDay: [2026, 'JUN', 19] } as const;
    const onboardForm = [
      { kind: 'OnboardFormCategory' },
      { kind: 'OnboardFormMultiKeyword', keywords: ['trams', 'ships'], target: 'SKILLS' },
      { kind: 'OnboardFormVisitDays' },
      { kind: 'OnboardFormText' },
    ] as const;
    const known = { isExisting: false, event: { menuConfig: { editAccount: false }, onboardForm, occurs: [days] } } as Known;
    // The first visit answers three of four questions and never joins, so its answers exist
    // nowhere but on the device.
    const first = await open(invitation, known);
    await first.handle(submit({ category: 'press' }));
    // Answers with keywords are filed under the id of their step, so the id is read from the view
    // when that step is current.
    const step = first.view.current?.step.step;
    await first.handle(
      submit({ keywords: { [step!.stepId]: ['ships'] } }),
      submit({ visitDays: [new Day(2026, 5, 18)], bio: TranslatedText.fromJson({ en: 'Pilot' }), speakerId: 'gone', vendors: ['gone'] }),
    );

    // Plays a restart: services and their state are new, while storage stays.
    TestBed.resetTestingModule();
    const again = await open(invitation, known);
    expect(again.view.current).toMatchObject({ kind: 'OnboardFormText', step: { progress: { count: 4 } } });
    await again.handle(submit({ text: 'For the boats' }));
    const answers = { category: 'press', keywords: ['ships'], visit: [[2026, 'JUN', 18]], bio: { en: 'Pilot' }, text: 'For the boats' };
    // The speaker and the vendor named gone are not among what the backend offers, so they are
    // sent as null and as an empty list. The list of requests spans both visits, which proves that
    // there was a single join.
    expect(sent(orgProfileApi.join)).toEqual([expect.objectContaining({ ...answers, requestSpeakerId: null, vendors: [] })]);

    // After the join the stored answers are used up, so a third visit starts at the first question
    // again.
    TestBed.resetTestingModule();
    const anew = await open(invitation, known);
    expect(anew.view).toMatchObject({ isOptional: true, current: { kind: 'OnboardFormCategory' } });
    const wanted = TestBed.inject(WantedPlaceService);
    expect(wanted.questions()).toBeDefined();
    await anew.handle({ type: 'CLOSE' });
    expect(goHome).toHaveBeenCalledOnce();
    // Closing forgets the questions as the place to return to at a start, but still keeps them for
    // this event.
    expect([wanted.questions(), wanted.questions('expo')]).toEqual([undefined, expect.anything()]);
  });

  it('joins at once when there is nothing to ask, and says why it cannot, but not at each start', async () => {
    refusals.set(orgProfileApi.join.url, refused('JoinOrganizationReason.HYPERLINK_EXPIRED'));
    // No account to edit and no form leave no question, so the join is sent during open and its
    // refusal is the first thing shown.
    const page = await open(invitation, { event: { menuConfig: { editAccount: false } }, isExisting: false });
    expect(page.view.error).toBe('Link expired.');
    // Nothing is kept to return to, otherwise each start would run into the same refusal.
    expect(TestBed.inject(WantedPlaceService).questions('expo')).toBeUndefined();
    await page.handle({ type: 'TRY_AGAIN' });
    expect(goto).toHaveBeenCalledOnce();
  });

  it('joins only once, and asks nothing more, when the event cannot be opened', async () => {
    const page = await open(invitation);
    // The failure is reported to the ErrorHandler, which is silenced here so that the expected
    // error does not disturb the test.
    vi.spyOn(TestBed.inject(ErrorHandler), 'handleError').mockReturnValue();
    goto.mockRejectedValueOnce(new Error('no connection'));
    await page.handle(skip, skip, skip);
    expect(page.view).toMatchObject({ error: expect.any(String) });
    expect(page.step).toBeUndefined();
    // The join has succeeded and just the opening failed, so trying again repeats the opening
    // alone: one join, two calls of goto.
    await page.handle({ type: 'TRY_AGAIN' });
    expect(sent(orgProfileApi.join)).toHaveLength(1);
    expect(goto).toHaveBeenCalledTimes(2);
  });

  it.each([
    ['another event', invitation, { isExisting: false }, [{ kind: 'ORG_FIRST_RUN', orgId: 'expo' }]],
    ['an event again', invitation, {}, []],
    ['no event', {}, { account: { isFirstRunComplete: false } }, [{ kind: 'ONBOARD_HELPER', orgId: null }]],
  ])('lets a bot welcome whoever is new: in %s', async (_, params, known, invited) => {
    const page = await open(params, known);
    // Ends when the view has no current step any more; the number of questions differs between the
    // three cases.
    while (page.step) await page.handle(skip);
    expect(sent({ url: '/api/v1/bot/invite' })).toEqual(invited);
  });

  it('asks newcomers whether they are the speaker whose name they have given', async () => {
    // A success rather than a refusal: the first prefill names no speakers. The table's reply with
    // hana is left for a later prefill, so the question about speakers can come up only after the
    // name has been given.
    refusals.set(orgProfileApi.prefill.url, { success: true, orgId: 'expo', profile: { profileId: 'nina', mtime: 1 }, constraint: {} });
    const page = await open(invitation, { account: { isFirstRunComplete: false }, speakers: ['hana'] });
    await page.handle(submit({ name: { firstName: 'Hana', lastName: 'Sorimachi' } }));
    // The extra question raises the total to 4 once the speakers have been loaded, which may take
    // longer than handle waits.
    await vi.waitFor(() => expect(page.view.current?.step.progress.total).toBe(4));
    await page.handle(skip);
    expect(page.step).toBe('SPEAKER');
    await page.handle(submit({ speakerId: 'hana' }), skip);
    expect(sent(orgProfileApi.join)).toEqual([expect.objectContaining({ requestSpeakerId: 'hana' })]);
  });

  describe('to change a profile', () => {
    // The value PROFILE selects the view model for editing, both here and in the page.
    const profile = { orgId: 'expo', only: 'PROFILE' } as const;
    const work = { jobTitle: 'Pilot', companyName: '', location: '', country: null };

    it('saves each answer at once, and a picture only once', async () => {
      const page = await open(profile);
      await page.handle(submit({}));
      expect(sent(orgProfileApi.join)).toEqual([]);
      // Empty fields equal what the account lacks already, so the job title is the one change that
      // is sent.
      await page.handle(submit({ work }));
      expect(sent(accountApi.update)).toEqual([{ jobTitle: 'Pilot' }]);
      expect(page.step).toBe('PHOTO');
      // Back leads from PHOTO to the question about work, the empty answer returns to PHOTO
      // without a request, and the picture is then saved through the join call. After the last
      // question the form is left by one call of back.
      await page.handle({ type: 'BACK' }, submit({}), submit({ photo }));
      expect(back).toHaveBeenCalledOnce();
      expect(goto).not.toHaveBeenCalled();
      expect(sent(orgProfileApi.join)).toEqual([expect.objectContaining({ photo: 'p1' })]);
    });

    it('goes straight to a question', async () => {
      const page = await open(profile);
      const titles = page.view.current?.step.questions?.map(({ title }) => title);
      expect(titles).toEqual(['What is your name?', 'What do you do?', 'Add a photo of yourself']);
      await page.handle({ type: 'GO_TO', stepId: 'PHOTO' });
      expect(page.step).toBe('PHOTO');
      expect(sent(accountApi.update)).toEqual([]);
      await page.handle(submit({}));
      expect(back).toHaveBeenCalledOnce();
    });

    it('stays at the question that somebody has chosen before a late answer', async () => {
      const page = await open(profile);
      const late = new Subject<object>();
      // The reply counts as uncertain for now, and the subject delivers the real outcome later.
      refusals.set(accountApi.update.url, { success: false, isUncertain: true, isOutage: true, late });
      await page.handle(submit({ name: { firstName: 'Nina', lastName: 'Caruana' } }));
      expect(page.step).toBe('NAME');
      await page.handle({ type: 'GO_TO', stepId: 'WORK' });
      // The late success belongs to NAME. If it moved on from the question now current, the page
      // would end up at PHOTO instead of WORK.
      late.next({ success: true, ...nina });
      await page.handle();
      expect(page.step).toBe('WORK');
    });

    it("leads by the phone's Back to the question before, and from the one that was opened out of the form", async () => {
      const page = await open(profile);
      const phoneBack = TestBed.inject(BackService);
      // Jumping from the first question to another leaves nothing to go back to within the form,
      // so the phone's Back is free to leave it.
      await page.handle({ type: 'GO_TO', stepId: 'PHOTO' });
      expect(phoneBack.isOpen).toBe(false);
      // From NAME two empty answers lead over WORK to PHOTO, which gives two steps back. After
      // those the phone's Back is free again.
      await page.handle({ type: 'GO_TO', stepId: 'NAME' }, submit({}), submit({}));
      for (const step of ['WORK', 'NAME']) {
        expect(phoneBack.closeTop()).toBe(true);
        await vi.waitFor(() => expect(page.step).toBe(step));
      }
      expect(phoneBack.isOpen).toBe(false);
    });

    it('leads to the settings of the account, where the event asks for nothing', async () => {
      // Without account fields and without a form there is nothing to edit here, so the screen is
      // replaced and nothing is sent.
      await open(profile, { event: { menuConfig: { editAccount: false } } });
      expect(replace).toHaveBeenCalledExactlyOnceWith(settingsScreens.account);
      expect(sent(orgProfileApi.join)).toEqual([]);
    });

    it('stays at an answer that is refused, and begins there the next time', async () => {
      const page = await open(profile);
      await page.handle(submit({}));
      refusals.set(accountApi.update.url, { success: false, message: 'Not now' });
      await page.handle(submit({ work }));
      expect(page.view.current).toMatchObject({ kind: 'WORK', step: { error: 'Not now', answers: { work } } });
      await page.handle({ type: 'CLOSE' });
      expect(back).toHaveBeenCalledOnce();
      // Created by hand, because TestBed.inject would return the instance that already exists. It
      // shares the injector, and so the services that remember the refused answer.
      const next = TestBed.runInInjectionContext(() => new EditProfileViewModel());
      // The first views may come without a question while data is being loaded, so the test waits
      // for one that has it.
      const { current } = await firstValueFrom(next.view.pipe(filter((it) => !!it.current)));
      expect(current?.kind).toBe('WORK');
    });
  });

  describe('with a further ticket', () => {
    const further = { ...invitation, only: 'TICKET' } as const;
    // Uses the map of refusals for a successful reply. It holds for one call, so it has to be set
    // before each open.
    const ticketIs = (isUsed: boolean) =>
      refusals.set(ticketAccessApi.readHyperlink.url, { success: true, orgId: 'expo', ticket: { ticketId: 'T1', isUsed } });

    it('asks nothing, and joins again', async () => {
      ticketIs(true);
      // No event is sent: the join follows from opening alone, once the ticket is reported as
      // used.
      await open(further);
      expect(sent(orgProfileApi.join)).toEqual([expect.objectContaining({ orgId: 'expo', auth: invitation })]);
      expect(goto).toHaveBeenCalledExactlyOnceWith('expo');
    });

    it('says if the backend has not added it, or does not tell', async () => {
      ticketIs(false);
      expect((await open(further)).view.error).toContain('could not be added');
      // The second half needs a new injector. A failed reply shows its own message, while a ticket
      // that is not used gets a sentence from the view model.
      TestBed.resetTestingModule();
      refusals.set(ticketAccessApi.readHyperlink.url, { success: false, message: 'Not now' });
      expect((await open(further)).view.error).toBe('Not now');
      expect(goto).not.toHaveBeenCalled();
    });
  });

  it('explains that an event is closed', async () => {
    // The event itself reads successfully; isDisabled in it is what leads to the screen for closed
    // events.
    await open(invitation, { event: { isDisabled: true } });
    expect(gotoOrgDisabled).toHaveBeenCalledExactlyOnceWith('expo');
  });
});
