/*
 * Runs `BookingService` against a fake backend that answers by URL: list calls get one of two
 * pages, and other calls get the whole registration `a`. Requests are recorded, so a test can
 * check what was asked for as well as what the models show.
 */
import { TestBed } from '@angular/core/testing';
import { OrgBookingId } from '@core/ids/org-ids';
import { Locale } from '@core/locale/locale.api';
import type { Call } from '@core/requests/call';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { filter, firstValueFrom } from 'rxjs';
import { bookingApi, type BookingJson } from './booking.api';
import { BookingService } from './booking.service';

/**
 * Has no `isPaid`, as in a list, so the service cannot build the full model from it. The null name
 * has to come out as an empty string.
 */
const listed = (bookingId: string, completeTime: number): BookingJson => ({
  bookingId,
  mtime: 1,
  completeTime,
  inviteState: 'NEW',
  firstName: null,
});

describe('BookingService', () => {
  const requests: object[] = [];
  beforeEach(() => {
    requests.length = 0;
    const answer = (call: Call<object, object>, request: object) => {
      requests.push(request);
      if (call.url === bookingApi.list.url) {
        // A null cursor gets `a` and `b` with `more` set; any other gets `c` and ends the list.
        const isFirst = (request as { readonly cursor: string | null }).cursor === null;
        return { success: true, bookings: isFirst ? [listed('a', 1), listed('b', 2)] : [listed('c', 3)], cursor: '2', more: isFirst };
      }
      const model = { ...listed('a', 1), isPaid: false, locale: 'XX_XX' };
      return { success: true, bookingById: { a: { success: true, model } } };
    };
    TestBed.configureTestingModule({ providers: provideStoreWith(answer) });
  });

  it('lists all pages, the newest first', async () => {
    const list = TestBed.inject(BookingService).list('expo', true);
    // Earlier emissions may lack the second page, so this waits for the final status.
    const { array } = await firstValueFrom(list.pipe(filter(({ status }) => status === 'COMPLETE')));
    expect(array.map((it) => it.orgBookingId.bookingId)).toEqual(['c', 'b', 'a']);
    expect(array[0]).toMatchObject({ firstName: '', fullName: '' });
  });

  it('reads a registration as a whole although the list has some of it', async () => {
    const bookings = TestBed.inject(BookingService);
    await firstValueFrom(bookings.list('expo', true));
    const seen: unknown[] = [];
    bookings.bookingModel(OrgBookingId.make('expo', 'a'), true).subscribe((it) => seen.push(it));
    await vi.waitFor(() => expect(seen.at(-1)).toMatchObject({ isPaid: false, locale: Locale.EN_US }));
    // The list entry did not suffice for the model, so `a` was requested by its id.
    expect(requests.at(-1)).toEqual({ orgId: 'expo', bookingIdList: ['a'] });
  });
});
