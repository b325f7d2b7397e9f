/*
 * Shows the preferences for e-mails, reminders and chats and leaves their state to the view model.
 * The two lists pair the values of the account model with translated labels, and their order here
 * is the order of the choices. They are made with the component and do not change afterwards.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReminderNotification, WantEmail } from '@repositories/account/account-model';
import { ChooseByPressDirective } from '@ui-kit/controls/choose-by-press.directive';
import { SlideToggleModule } from '@ui-kit/material/slide-toggle';
import { type Choice, ChoicesComponent } from '../choices.component';
import { NotificationPrefsViewModel } from './notification-prefs.view-model';

/** Which e-mails and reminders the user gets, and where chats open. */
@Component({
  selector: 'kiv-settings-lib-notification-prefs',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ChoicesComponent, ChooseByPressDirective, SlideToggleModule],
  providers: [NotificationPrefsViewModel],
  templateUrl: './notification-prefs.component.html',
  styleUrl: '../settings-page.scss',
})
export class NotificationPrefsComponent {
  protected readonly viewModel = inject(NotificationPrefsViewModel);
  /**
   * The view has to emit on subscription, even before the account is loaded; its preferences are
   * undefined then, which the template has to allow for.
   */
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });

  protected readonly emails: readonly Choice<WantEmail>[] = [
    { value: WantEmail.ALL, label: $localize`:@@settings_lib.settings.notification_prefs.email.all:All notifications` },
    { value: WantEmail.NO_CHAT, label: $localize`:@@settings_lib.settings.notification_prefs.email.no_chat:All but chat messages` },
    { value: WantEmail.NONE, label: $localize`:@@settings_lib.settings.notification_prefs.email.none:None` },
  ];
  /**
   * The number in each label has to fit its enum value by hand, as nothing derives one from the
   * other.
   */
  protected readonly reminders: readonly Choice<ReminderNotification>[] = [
    { value: ReminderNotification.NONE, label: $localize`:@@settings_lib.settings.notification_prefs.reminder.none:No reminder` },
    { value: ReminderNotification.AT_START, label: $localize`:@@settings_lib.settings.notification_prefs.reminder.at_start:At the start` },
    { value: ReminderNotification.FIVE_BEFORE, label: minutesBefore(5) },
    { value: ReminderNotification.TEN_BEFORE, label: minutesBefore(10) },
    { value: ReminderNotification.THIRTY_BEFORE, label: minutesBefore(30) },
    { value: ReminderNotification.SIXTY_BEFORE, label: minutesBefore(60) },
  ];
}

/**
 * One message serves all the lead times, so translators see it once: 5 gives "5 minutes before",
 * 60 gives "60 minutes before".
 */
function minutesBefore(minutes: number): string {
  // The word between the colons after the expression names the placeholder and is not printed.
  // Translations refer to it, so a new name here has to be changed there, too.
  return $localize`:@@settings_lib.settings.notification_prefs.reminder.minutes:${minutes}:minutes: minutes before`;
}
