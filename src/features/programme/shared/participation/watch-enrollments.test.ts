/*
 * Checks what the user is told and asked when seats change. `start` sets up the real
 * `EnrollmentService` with a faked backend and spies in place of toasts, popups and dialogs, lists
 * one seat and then starts the watchers. The tests drive the service through `change` and `listed`
 * and wait for the spies, because the reactions may come later than the call. One group covers the
 * notices, the other the confirmation dialogs and their order.
 */
import { Injector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ChatId } from '@core/ids/chat-id';
import { OrgEventId } from '@core/ids/org-ids';
import { ERROR_NOTIFICATION } from '@core/requests/interceptors';
import { provideStoreWith } from '@core/store/entity-store.testing';
import type { CreditPrice } from '@repositories/credit/credit-price';
import { type BudgetJson, creditApi, creditConfigApi } from '@repositories/credit/credit.api';
import type { EnrollmentAnswer, EnrollmentConfirmationRequest, EnrollmentJson } from '@repositories/enrollment/enrollment.api';
import { EnrollmentService } from '@repositories/enrollment/enrollment.service';
import type { GenericDialogOptions } from '@ui-kit/dialogs/generic-dialog.component';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { NEVER, of } from 'rxjs';
import { EnrollmentConfirmationDialogService } from './confirmation/enrollment-confirmation-dialog.service';
import { watchEnrollments } from './watch-enrollments';

const chat = (eventId: string) => ChatId.fromOrgEventId(OrgEventId.make('expo', eventId));
const seat = (eventId: string, state: EnrollmentJson['state']) => ({ chatId: `${chat(eventId)}`, state, mtime: 1 });

/**
 * A missing budget or price makes its request fail, whereas an empty budget `{}` is a successful
 * answer without numbers. The notices have to cope with both.
 */
function start(budget?: BudgetJson, price?: CreditPrice) {
  const config = price ? { success: true, config: { mtime: 1, enrollment: { price } } } : { success: false };
  const credit = budget ? { success: true, credit: { enrollment: budget } } : { success: false };
  // One object stands in for three services, which works as long as their method names differ.
  // `closePopup` belongs to none of them: it records that a popup was told to close.
  const fakes = { simple: vi.fn(), showErrorPopup: vi.fn(), closePopup: vi.fn(), showGenericErrorPopup: vi.fn(), openDialog: vi.fn() };
  // Notes the text of the popup and, through `isOver`, the moment it should disappear. `NEVER`
  // leaves the popup unanswered, as if the user had not touched it.
  const open = ({ text, isOver }: GenericDialogOptions) => {
    fakes.showErrorPopup(text);
    isOver?.subscribe(fakes.closePopup);
    return NEVER;
  };
  const faked = [ToastService, ERROR_NOTIFICATION, EnrollmentConfirmationDialogService];
  TestBed.configureTestingModule({
    providers: [
      provideStoreWith(({ url }) =>
        url === creditApi.read.url ? credit : url === creditConfigApi.read.url ? config : { success: false, message: 'No.' },
      ),
      faked.map((provide) => ({ provide, useValue: fakes })),
      { provide: GenericDialogService, useValue: { open } },
    ],
  });
  const enrollments = TestBed.inject(EnrollmentService);
  // Listed before the watchers start, so the seat in `old` is known from the outset and must not
  // cause a notice of its own. Later answers can then remove it.
  enrollments.listed([seat('old', 'ENROLLED')]);
  watchEnrollments(TestBed.inject(Injector));
  return { ...fakes, enrollments };
}

describe('The notice about a seat', () => {
  const taken = { enrollment: [seat('new', 'ENROLLED')] };
  // The request itself succeeds, but the session is named as too expensive and no seat comes back.
  const tooDear = { enrollment: [], insufficientCredit: [`${chat('new')}`] };

  // The index in the title tells apart rows with equal texts. A budget of 5 without a price allows
  // 5 sessions; 10 at a price of 3 allow 3, although 1 remains. With an amount of 0 and a price
  // for one ticket, no number is given. Where one answer removes `old` and adds `new`, a single
  // notice speaks of the added seat.
  it.each<[string, EnrollmentAnswer, BudgetJson | undefined, price?: CreditPrice]>([
    ['Added to calendar', taken, {}],
    ['Added to calendar, 0 of 5 remaining', taken, { initial: 5, remaining: 0 }],
    ['Added to calendar', { enrollment: [seat('old', 'NONE'), seat('new', 'ENROLLED')] }, undefined],
    ['Added to waitlist', { enrollment: [seat('new', 'WAITLIST')] }, { initial: 5, remaining: 3 }],
    ['Removed from calendar', { enrollment: [seat('old', 'NONE')] }, {}],
    ['You can only attend 5 sessions', tooDear, { initial: 5 }],
    ['You can only attend 3 sessions', tooDear, { initial: 10, remaining: 1 }, { amount: 3, byTicket: {} }],
    ['Insufficient credit', tooDear, { initial: 10, remaining: 1 }, { amount: 0, byTicket: { day: 3 } }],
    ['Insufficient credit', tooDear, undefined],
  ])('is "%s" (%#)', async (text, answer, budget, price) => {
    const { enrollments, simple } = start(budget, price);
    enrollments.change({ chatId: chat('new'), isAdd: true, isLocal: true }, () => of({ success: true, ...answer }));
    await vi.waitFor(() => expect(simple).toHaveBeenCalled());
    // The wait above ends at the first notice of whatever text, so this line checks the wording
    // and that no second one came with it.
    expect(simple).toHaveBeenCalledExactlyOnceWith(text);
  });

  it('takes the place of the failure when the list shows that the seat is taken', async () => {
    const { enrollments, simple, showErrorPopup, closePopup } = start();
    // `isUncertain` marks a failure that leaves open whether the seat was taken, which is why a
    // later list can overrule it.
    const lost = { success: false, message: 'No answer.', isUncertain: true } as const;
    enrollments.change({ chatId: chat('new'), isAdd: true, isLocal: true }, () => of(lost));
    await vi.waitFor(() => expect(showErrorPopup).toHaveBeenCalledExactlyOnceWith('No answer.'));
    // The popup must stay until the list arrives; otherwise the check after `listed` would prove
    // nothing.
    expect(closePopup).not.toHaveBeenCalled();
    enrollments.listed([seat('new', 'ENROLLED')]);
    await vi.waitFor(() => expect(closePopup).toHaveBeenCalledOnce());
    await vi.waitFor(() => expect(simple).toHaveBeenCalledExactlyOnceWith('Added to calendar'));
  });
});

describe('The questions about seats', () => {
  /** Enrols with a backend that asks for confirmation and then refuses. Returns, for each request sent, whether it was confirmed. */
  function enroll(enrollments: EnrollmentService, eventId: string): readonly boolean[] {
    const sent: boolean[] = [];
    const request: EnrollmentConfirmationRequest = {
      requestType: 'WILL_UNSUBSCRIBE',
      chatId: `${chat(eventId)}`,
      isLocal: true,
      isAdd: true,
      orgId: 'expo',
      events: ['old'],
    };
    enrollments.change({ chatId: chat(eventId), isAdd: true, isLocal: true }, (_, isConfirmed) => {
      // Runs once for each time the service sends the request: first with `false`, and again with
      // `true` if the user agrees.
      sent.push(isConfirmed);
      return of(isConfirmed ? { success: false, message: 'No.' } : { success: true, enrollment: [], confirmationRequests: [request] });
    });
    // Returned while still being filled, so callers see later requests in the same array and
    // should read it after waiting.
    return sent;
  }

  it('come one at a time, and a failure after a yes is told', async () => {
    const { enrollments, openDialog, showErrorPopup } = start();
    let answer: (isYes: boolean) => void;
    // Each dialog puts its own resolver into `answer`, so a call to `answer` settles the dialog
    // opened last.
    openDialog.mockImplementation(() => new Promise((resolve) => (answer = resolve)));
    const asked = () => openDialog.mock.calls.map(([{ chatId }]) => ChatId.parse(chatId).orgEventId().eventId);

    // Both requests go out before any answer, so two questions are due at once and the second has
    // to wait for the first dialog to close.
    const [first, second] = [enroll(enrollments, 'first'), enroll(enrollments, 'second')];
    await vi.waitFor(() => expect(asked()).toEqual(['first']));
    answer!(false);
    await vi.waitFor(() => expect(asked()).toEqual(['first', 'second']));
    answer!(true);
    await vi.waitFor(() => expect(showErrorPopup).toHaveBeenCalledExactlyOnceWith('No.'));
    // The no sends nothing more, the yes sends the second request again as confirmed, and its
    // refusal does not open a third dialog.
    expect([first, second, asked().length]).toEqual([[false], [false, true], 2]);
  });

  it('go on after a dialog that could not be shown, which counts as a no', async () => {
    const { enrollments, openDialog, showGenericErrorPopup } = start();
    // The first dialog fails and the second is answered with yes. That the second request gets
    // confirmed shows that the failure did not block the queue.
    openDialog.mockRejectedValueOnce(new Error('offline')).mockResolvedValueOnce(true);
    const [first, second] = [enroll(enrollments, 'first'), enroll(enrollments, 'second')];
    await vi.waitFor(() => expect(second).toEqual([false, true]));
    expect(first).toEqual([false]);
    expect(showGenericErrorPopup).toHaveBeenCalledOnce();
  });
});
