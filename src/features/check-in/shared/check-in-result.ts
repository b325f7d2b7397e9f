import { inDoubt } from '@core/requests/doubts';
import type { Mutation } from '@core/store/mutation';
import { filter, Observable } from 'rxjs';
import type { CheckInIcon } from './check-in-icons';

/** How a check-in ended, for the person at the door. */
export interface CheckInResult {
  readonly tone: 'success' | 'warning' | 'error';
  readonly icon: CheckInIcon;
  readonly title: string;
  /** Why it failed, or what to look at before the person goes in. */
  readonly reason?: string;
  readonly person?: CheckedInPerson;
  /** Somebody has to look at it. Other results close by themselves. */
  readonly staysOpen?: boolean;
  /** Offers to let the person in all the same. */
  readonly canForce?: boolean;
}

export interface CheckedInPerson {
  readonly photo?: string;
  readonly fullName: string;
  /** For those who speak in the session. */
  readonly speakerRole?: string;
  /** What else is known, such as the company. Empty lines are left out. */
  readonly lines: readonly string[];
}

/** The last state of a check-in. */
export type Ended<M> = Exclude<Mutation<M>, { readonly status: 'LOADING' }>;

/** At the door, nobody waits for a late answer: it then ends with a doubt first, and after that with what has become of it. */
export function endsOf<M>(checkIn: () => Observable<Mutation<M>>): Observable<Ended<M>> {
  return new Observable((subscriber) => {
    subscriber.add(inDoubt().subscribe((it) => subscriber.next({ status: 'ERROR', ...it })));
    subscriber.add(
      checkIn()
        .pipe(filter((it): it is Ended<M> => it.status !== 'LOADING'))
        .subscribe(subscriber),
    );
  });
}

export const refused = { tone: 'error', icon: 'kiv-close-circle-solid', staysOpen: true } as const;

/** Until there is an answer. The name is known if it was chosen from a list. */
export function checkingIn(chosenName?: string): CheckInResult {
  return {
    tone: 'warning',
    icon: 'kiv-waiting-list',
    title: $localize`:@@check_in_lib.checking_in:Checking in`,
    staysOpen: true,
    person: named(chosenName),
  };
}

/** `chosenName` is that of a ticket chosen from a list. */
export function invalidTicket(reason: string, chosenName?: string): CheckInResult {
  return { ...refused, title: $localize`:@@ticket_scan_lib.check_in_result.invalid:Invalid Ticket`, reason, person: named(chosenName) };
}

/** The backend has not answered, so nobody knows whether the person may enter, or is in already. The name is known if it was chosen from a list. */
export function unanswered({ message, isUncertain }: Extract<Mutation, { readonly status: 'ERROR' }>, chosenName?: string): CheckInResult {
  const [title, reason] = isUncertain
    ? [
        $localize`:@@check_in_lib.no_answer:No answer`,
        $localize`:@@check_in_lib.no_answer.text:This person may be in already. Please check in again to find out.`,
      ]
    : [$localize`:@@check_in_lib.not_checked_in:Not checked in`, message];
  return { tone: 'warning', icon: 'kiv-no-connection', staysOpen: true, title, reason, person: named(chosenName) };
}

function named(fullName?: string): CheckedInPerson | undefined {
  return fullName ? { fullName, lines: [] } : undefined;
}
