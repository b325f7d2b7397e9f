/*
 * Checks that a search for tickets follows the cursors to the last page and joins the results, and
 * that a failure on the way is not hidden. The HTTP service is replaced by a mock with prepared
 * answers, and the user counts as logged in.
 */
import { TestBed } from '@angular/core/testing';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { LoginService } from '@core/session/login.service';
import { lastValueFrom, of } from 'rxjs';
import { TicketAccessService } from './ticket-access.service';

describe('a search for tickets', () => {
  const page = (ids: readonly string[], cursor?: string) => {
    return { success: true, resultType: 'TICKET_LIST', tickets: ids.map((ticketId) => ({ ticketId })), more: !!cursor, cursor };
  };

  // The answers are used up in order, one for each request. They arrive synchronously, so all
  // requests have been made by the time `cursors` is read.
  function find(...answers: readonly object[]) {
    const post = vi.fn();
    answers.forEach((answer) => post.mockReturnValueOnce(of(answer)));
    TestBed.configureTestingModule({
      providers: [
        { provide: HttpApiCallService, useValue: { post } },
        { provide: LoginService, useValue: { isLoggedIn: () => true } },
      ],
    });
    const reply = lastValueFrom(TestBed.inject(TicketAccessService).find({ text: 'a@b.test' }));
    return { reply, cursors: post.mock.calls.map(([, { text, cursor }]) => [text, cursor]) };
  }

  it('finds those of all pages', async () => {
    const { reply, cursors } = find(page(['1', '2'], 'B'), page(['3'], 'C'), page(['4']));
    expect(await reply).toMatchObject({ success: true, more: false, tickets: ['1', '2', '3', '4'].map((ticketId) => ({ ticketId })) });
    expect(cursors).toEqual([undefined, 'B', 'C'].map((cursor) => ['a@b.test', cursor]));
  });

  it('does not take a part for all', async () => {
    // The first page has brought ticket 1, but the refusal of the second replaces the whole reply.
    expect(await find(page(['1'], 'B'), { success: false, message: 'Not now' }).reply).toEqual({ success: false, message: 'Not now' });
  });
});
