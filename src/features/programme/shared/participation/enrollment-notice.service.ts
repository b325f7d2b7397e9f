import { inject, Injectable } from '@angular/core';
import { ChatType } from '@core/ids/chat-id';
import { SECOND } from '@core/time/time-units';
import type { BudgetJson } from '@repositories/credit/credit.api';
import { CreditConfigService } from '@repositories/credit/credit-config.service';
import { CreditService } from '@repositories/credit/credit.service';
import { EnrollmentResolution } from '@repositories/enrollment/enrollment.api';
import { EnrollmentService, type EnrollmentUpdate } from '@repositories/enrollment/enrollment.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { buffer, combineLatest, debounceTime, first, map, type Observable, of, switchMap, timeout } from 'rxjs';

/** Changes within this many milliseconds of each other count as one action. */
const BURST = 150;

/** Notifies the user of changes to their seats, whoever caused them. */
@Injectable({ providedIn: 'root' })
export class EnrollmentNoticeService {
  private readonly enrollments = inject(EnrollmentService);
  private readonly credits = inject(CreditService);
  private readonly creditConfigs = inject(CreditConfigService);
  private readonly toasts = inject(ToastService);
  private readonly errors = inject(ErrorNotificationService);

  watchForChanges(): void {
    this.enrollments.changes.subscribe((change) => void this.errors.follow(change));

    const updates = this.enrollments.lastUpdate;
    updates
      .pipe(
        buffer(updates.pipe(debounceTime(BURST))),
        // Reports the new seat rather than the seats that were given up for it.
        map((burst) => burst.find(({ resolution }) => resolution !== EnrollmentResolution.REMOVED) ?? burst[0]!),
        switchMap((result) => this.budget(result).pipe(map((budget) => notice(result.resolution, budget)))),
      )
      .subscribe((text) => void this.toasts.simple(text));
  }

  private budget({ enrollment: { chatId }, resolution }: EnrollmentUpdate): Observable<BudgetJson | undefined> {
    const isRefused = resolution === EnrollmentResolution.INSUFFICIENT_CREDIT;
    if ((!isRefused && resolution !== EnrollmentResolution.ENROLLED) || chatId.chatType !== ChatType.LECTURE) return of(undefined);
    const { orgId } = chatId.orgEventId();
    const budget = this.credits.enrollmentBudgetNow(orgId);
    return (isRefused ? this.inSeats(orgId, budget) : budget).pipe(timeout({ first: 2 * SECOND, with: () => of(undefined) }));
  }

  /** The number of sessions that the budget is enough for; undefined if the price depends on the ticket. */
  private inSeats(orgId: string, budget: Observable<BudgetJson | undefined>): Observable<BudgetJson | undefined> {
    const config = this.creditConfigs.creditConfigModel(orgId, true).pipe(first((it) => !!it));
    return combineLatest([budget, config]).pipe(
      map(([credit, it]) => {
        const { amount, byTicket = {} } = it?.isNormal() ? it.enrollment.price : {};
        if (typeof credit?.initial !== 'number' || Object.keys(byTicket).length) return undefined;
        return { initial: Math.floor(credit.initial / (amount || 1)) };
      }),
    );
  }
}

function notice(resolution: EnrollmentResolution, { initial, remaining }: BudgetJson = {}): string {
  switch (resolution) {
    case EnrollmentResolution.ENROLLED:
      return typeof initial === 'number' && typeof remaining === 'number'
        ? $localize`:@@chat_overlay_lib.toast.added_to_calendar_credits:Added to calendar, ${remaining}:remaining: of ${initial}:initial: remaining`
        : $localize`:@@chat_overlay_lib.toast.added_to_calendar_generic:Added to calendar`;
    case EnrollmentResolution.WAITLIST:
      return $localize`:@@chat_overlay_lib.toast.added_to_waitlist:Added to waitlist`;
    case EnrollmentResolution.REMOVED:
      return $localize`:@@chat_overlay_lib.toast.removed_from_calendar:Removed from calendar`;
    case EnrollmentResolution.INSUFFICIENT_CREDIT:
      return typeof initial === 'number'
        ? $localize`:@@chat_overlay_lib.toast.insufficient_credits:You can only attend ${initial}:initial: sessions`
        : $localize`:@@chat_overlay_lib.toast.insufficient_generic:Insufficient credit`;
  }
}
