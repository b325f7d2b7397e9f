/*
 * Shows a changed preference immediately and sends it to the account in the background. Changes
 * wait in unsaved, which lies over the values of the account in the view. Once the answer is there
 * they are taken out again, so the account decides: after a refusal it still holds the old value,
 * and the control goes back.
 */
import { inject, Injectable } from '@angular/core';
import { FeatureService } from '@core/features/feature.service';
import { ViewState } from '@core/view-model/view-state';
import { ReminderNotification, type WantEmail } from '@repositories/account/account-model';
import type { AccountChanges } from '@repositories/account/account.api';
import { AccountService } from '@repositories/account/account.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { combineLatest, map, type Observable } from 'rxjs';

interface Preferences {
  readonly wantEmail: WantEmail;
  readonly reminder: ReminderNotification;
  readonly preferPopupInbox: boolean;
  readonly preferWindowChat: boolean;
}

export interface NotificationPrefsView {
  /** Undefined until the account is loaded. */
  readonly preferences?: Preferences;
  readonly hasReminders: boolean;
}

/** The new values of the preferences that the user has changed. */
export interface NotificationPrefsEvent {
  readonly type: 'CHANGE';
  readonly changes: Partial<Preferences>;
}

@Injectable()
export class NotificationPrefsViewModel {
  private readonly accounts = inject(AccountService);
  private readonly errors = inject(ErrorNotificationService);
  /**
   * Read once, so it stays the same as long as the view model lives.
   */
  private readonly hasReminders = inject(FeatureService).pushNotificationsForCalendarView.isEnabled;

  /** Shown at once, until the backend has answered. */
  private readonly unsaved = new ViewState<Partial<Preferences>>({});

  /**
   * The unsaved values are spread last and so win over those of the account. Without an account
   * there are no preferences, even if something is unsaved.
   */
  readonly view: Observable<NotificationPrefsView> = combineLatest([this.accounts.account, this.unsaved]).pipe(
    map(([account, unsaved]) => ({
      hasReminders: this.hasReminders,
      preferences: account && {
        wantEmail: account.wantEmail,
        reminder: account.wantReminderNotification,
        ...account.chatConfig,
        ...unsaved,
      },
    })),
  );

  async handle({ changes }: NotificationPrefsEvent): Promise<void> {
    this.unsaved.update(changes);
    // Follows the change of unsaved, as the user would otherwise see the choice only after the
    // answer.
    await this.errors.follow(this.accounts.update(toAccount(changes)));
    // The user may have changed the same preference again.
    const rest = Object.entries(this.unsaved.value).filter(([name, value]) => changes[name as keyof Preferences] !== value);
    // Keeps what is newer than this call. If the user picks NONE and then ALL before the first
    // answer, that answer leaves ALL in place, as it differs from NONE; the answer to ALL then
    // removes it.
    this.unsaved.next(Object.fromEntries(rest));
  }
}

/**
 * Renames the fields for the account and leaves out what was not changed. The rest collects the
 * chat preferences; it is tested by its number of keys, not by their values, so a change to false
 * is still sent, and an empty chatConfig is not.
 */
function toAccount({ wantEmail, reminder, ...chatConfig }: Partial<Preferences>): AccountChanges {
  return {
    ...(wantEmail && { wantEmail }),
    ...(reminder && { wantReminderNotification: ReminderNotification.toJson(reminder) }),
    ...(Object.keys(chatConfig).length && { chatConfig }),
  };
}
