import { TestBed } from '@angular/core/testing';
import { OrgTicketId } from '@core/ids/org-ids';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import type { Call } from '@core/requests/call';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { OnlineFacade } from '@core/requests/online.facade';
import type { Mutation } from '@core/store/mutation';
import { Day } from '@core/time/day.api';
import { AllDayPeriod, PeriodCollection } from '@core/time/period.api';
import { DAY, HOUR, MINUTE, SECOND } from '@core/time/time-units';
import { BehaviorSubject, of, Subject } from 'rxjs';
import { OrganizationService } from '../organization/organization.service';
import { type TicketCheckInCount, TicketCheckInService } from './ticket-check-in.service';
import { ticketApi, type TicketJson } from './ticket.api';
import { parseTicketId, TicketService } from './ticket.service';

const ticket = (ticketId: string, fields: Partial<TicketJson> = {}): TicketJson => {
  return { orgId: 'org', provider: 'MIVORA', ticketId, isUsed: false, mtime: 1, ...fields };
};

describe('letting people in', () => {
  const connectedAt = new BehaviorSubject(new Date());
  let answers: { readonly url: string; readonly answer: Subject<object> }[];
  /** Answers the oldest open request of a call, or a later one. */
  const answer = ({ url }: Pick<Call<object, object>, 'url'>, reply: object, index = 0) => {
    const [sent] = answers.splice(answers.indexOf(answers.filter((it) => it.url === url)[index]!), 1);
    sent!.answer.next(reply);
    sent!.answer.complete();
  };
  const tell = (data: object) => TestBed.inject(IncomingMessageService).handleReply([{ type: 'CHECK_IN', data }]);

  beforeEach(() => {
    vi.useFakeTimers();
    answers = [];
    const post = ({ url }: Call<object, object>) => {
      const answer = new Subject<object>();
      answers.push({ url, answer });
      return answer;
    };
    TestBed.configureTestingModule({
      providers: [
        { provide: HttpApiCallService, useValue: { post } },
        { provide: OnlineFacade, useValue: { connectedAt } },
        {
          provide: OrganizationService,
          useValue: { organizationModel: () => of({ occurs: new PeriodCollection([]), timezone: 'Europe/Berlin' }) },
        },
      ],
    });
  });

  afterEach(() => vi.useRealTimers());

  it('gives each check-in its own result, in whatever order they come', () => {
    const checkIns = TestBed.inject(TicketCheckInService);
    const results: Mutation<{ readonly dailyCount: number }>[] = [];
    checkIns.checkIn({ orgId: 'org', code: 'T1' }).subscribe((it) => (results[0] = it));
    checkIns.checkIn({ orgTicketId: OrgTicketId.make('org', 'MIVORA', 'T2') }).subscribe((it) => (results[1] = it));
    checkIns.checkIn({ orgId: 'org', code: 'T3' }).subscribe((it) => (results[2] = it));
    answer(ticketApi.checkIn, { success: true, ticket: ticket('T2', { checkIns: [1, 2, 3] }) }, 1);
    answer(ticketApi.checkIn, { success: true, ticket: ticket('T1', { checkIns: [1, 2, 3] }), dailyCount: 1 });
    answer(ticketApi.checkIn, { success: false, message: 'no connection' });
    expect(results).toMatchObject([
      { status: 'SUCCESS', model: { dailyCount: 1, ticket: { ticketId: 'T1' } } },
      { status: 'SUCCESS', model: { dailyCount: 3, ticket: { ticketId: 'T2' } } },
      { status: 'ERROR', reason: undefined },
    ]);
  });

  it('lets nobody in twice whose answer was lost, and tells how often they came today', () => {
    const yesterday = Date.now() - DAY;
    const letIn = (checkIns: readonly number[]) =>
      answer(ticketApi.search, { success: true, orgTickets: [ticket('T10'), ticket('T1', { checkIns })], more: false });
    const press = () => {
      let state: Mutation<{ readonly dailyCount: number }> | undefined;
      TestBed.inject(TicketCheckInService)
        .checkIn({ orgId: 'org', code: 't1' })
        .subscribe((it) => (state = it));
      return () => state;
    };
    const lost = { success: false, isUncertain: true };

    const first = press();
    answer(ticketApi.checkIn, lost);
    expect(first()).toEqual({ status: 'LOADING' });
    letIn([yesterday, Date.now()]);
    expect(first()).toMatchObject({ status: 'SUCCESS', model: { dailyCount: 1, ticket: { ticketId: 'T1' } } });

    const second = press();
    answer(ticketApi.checkIn, lost);
    answer(ticketApi.search, { success: false });
    expect(second()).toMatchObject({ status: 'ERROR', isUncertain: true });
    const third = press();
    letIn([yesterday]);
    answer(ticketApi.checkIn, { success: true, ticket: ticket('T1'), dailyCount: 1 });
    expect(third()).toMatchObject({ status: 'SUCCESS' });

    // Whoever shows the ticket later comes once more, or has a copy.
    press();
    answer(ticketApi.checkIn, lost);
    answer(ticketApi.search, { success: false });
    vi.advanceTimersByTime(HOUR);
    const later = press();
    answer(ticketApi.checkIn, { success: true, ticket: ticket('T1'), dailyCount: 2 });
    expect(later()).toMatchObject({ status: 'SUCCESS', model: { dailyCount: 2 } });
    expect(answers).toEqual([]);
  });

  it('sends nothing again while the backend works on it, also for the ticket from the list', () => {
    const checkIns = TestBed.inject(TicketCheckInService);
    const counts: number[] = [];
    for (const data of [{ orgId: 'org', code: 't1' }, { orgTicketId: OrgTicketId.make('org', 'MIVORA', 'T1') }])
      checkIns.checkIn(data).subscribe((it) => it.status === 'SUCCESS' && counts.push(it.model.dailyCount));
    answer(ticketApi.checkIn, { success: true, ticket: ticket('T1', { checkIns: [Date.now()] }) });
    expect([counts, answers]).toEqual([[1, 1], []]);
    checkIns.checkIn({ orgId: 'org', code: 'T1' });
    expect(answers).toHaveLength(1);
  });

  const heardOf = () => tell({ orgTicketId: 'org-MIVORA-T1', checkInCount: 1, dailyCount: 1 });
  const seen = () => {
    TestBed.inject(TicketCheckInService).checkIn({ orgTicketId: OrgTicketId.make('org', 'MIVORA', 'T1') });
    answer(ticketApi.checkIn, { success: true, ticket: ticket('T1', { checkIns: [Date.now()] }) });
  };
  it.each([
    { first: 'seen here', enter: seen, seconds: 13, isDone: false },
    { first: 'seen here', enter: seen, seconds: 3, isDone: true },
    { first: 'told by another device', enter: heardOf, seconds: 3, isDone: false },
    { first: 'unknown here', enter: () => undefined, seconds: 13, isDone: false },
  ])('tells apart who comes with the same ticket $seconds s after an entry $first: in = $isDone', ({ enter, seconds, isDone }) => {
    const service = TestBed.inject(TicketCheckInService);
    const checkIns = [Date.now()];
    enter();
    vi.advanceTimersByTime(seconds * SECOND);
    let state: Mutation<object> | undefined;
    service.checkIn({ orgId: 'org', code: 't1' }).subscribe((it) => (state = it));
    answer(ticketApi.checkIn, { success: false, isUncertain: true });
    if (isDone) checkIns.push(Date.now());
    answer(ticketApi.search, { success: true, orgTickets: [ticket('T1', { checkIns })], more: false });
    expect(state).toMatchObject(isDone ? { status: 'SUCCESS', model: { dailyCount: 2 } } : { status: 'ERROR' });
    expect(state).not.toHaveProperty('isUncertain');
  });

  it('counts each first entry of the day, also on other devices', () => {
    const day = new Day(2026, 5, 17);
    let count: TicketCheckInCount | undefined;
    const shown = TestBed.inject(TicketCheckInService)
      .checkInCount('org', AllDayPeriod.fromDays(day, day))
      .subscribe((it) => (count = it));
    vi.advanceTimersByTime(0);
    answer(ticketApi.checkInCount, { success: true, checkIns: 7, participants: 40 });
    tell({ orgTicketId: 'org-MIVORA-T1', dailyCount: 1 });
    tell({ orgTicketId: 'org-MIVORA-T1', dailyCount: 2 });
    tell({ orgTicketId: 'other-MIVORA-T1', dailyCount: 1 });
    tell({ enrollment: {}, time: 1 }); // into a session
    expect(count).toEqual({ checkIns: 8, participants: 40 });

    vi.advanceTimersByTime(5 * MINUTE);
    answer(ticketApi.checkInCount, { success: false });
    tell({ orgTicketId: 'org-MIVORA-T2', dailyCount: 1 });
    expect(count).toMatchObject({ checkIns: 9 });
    vi.advanceTimersByTime(2 * SECOND);
    answer(ticketApi.checkInCount, { success: true, checkIns: 10, participants: 40 });
    expect(count).toMatchObject({ checkIns: 10 });
    connectedAt.next(new Date());
    vi.advanceTimersByTime(0);
    answer(ticketApi.checkInCount, { success: true, checkIns: 12, participants: 40 });
    expect(count).toMatchObject({ checkIns: 12 });
    shown.unsubscribe();
  });

  it('shows in lists and tables who has been let in', () => {
    const tickets = TestBed.inject(TicketService);
    const state = { skip: 0, take: 50, sort: [] };
    const shown: Record<string, readonly number[] | undefined> = {};
    const show = (name: string, rows: readonly { readonly checkIns: readonly Date[] }[] = []) => {
      shown[name] = rows.map((it) => it.checkIns.length);
    };
    tickets.grid('org', state).subscribe((page) => show('table', page?.rows));
    tickets
      .searchBuilder('org', 'list')
      .start({ text: 't' })
      .subscribe(({ array }) => show('list', array));
    answer(ticketApi.grid, { success: true, orgTickets: [ticket('T1'), ticket('T2')], total: 2 });
    answer(ticketApi.search, { success: true, orgTickets: [ticket('T2')], more: false });
    expect(shown).toEqual({ table: [0, 0], list: [0] });
    TestBed.inject(TicketCheckInService).checkIn({ orgId: 'org', code: 'T2' });
    answer(ticketApi.checkIn, { success: true, ticket: ticket('T2', { checkIns: [5], mtime: 5 }), dailyCount: 1 });
    expect(shown).toEqual({ table: [0, 1], list: [1] });
  });
});

it('reads the number of a ticket, which can contain hyphens', () => {
  expect(parseTicketId('org-MIVORA-4711-0815')).toBe(OrgTicketId.make('org', 'MIVORA', '4711-0815'));
});
