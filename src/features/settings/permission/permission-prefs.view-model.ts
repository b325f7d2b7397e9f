/*
 * Feeds the page on which a user connects outside accounts, picks the calendars that make them
 * busy and decides about the phone's address book. One view is combined from the accounts, the
 * upload consent, the phone's calendars and the hidden calendars. Events go through handle to the
 * service in charge, and the view follows when its sources emit; the upload consent is mirrored in
 * a ViewState here and has to be updated by hand. The phone's calendars are read at the start and
 * after a resume, and the old list stays until the new one arrives.
 */
import { inject, Injectable } from '@angular/core';
import { NativeDiagnosticService } from '@core/phone-shell/native-diagnostic.service';
import { NativePauseResumeService } from '@core/phone-shell/native-pause-resume.service';
import { NativeReadyService } from '@core/phone-shell/native-ready.service';
import type { DevicePlatform } from '@core/phone-shell/phone-shell';
import { LoginVia } from '@core/session/login-via.api';
import { OAuthLoginService } from '@core/session/o-auth-login.service';
import { LocalContactPermissionStorageService } from '@core/session/local-contact-permission-storage.service';
import { ViewState } from '@core/view-model/view-state';
import { type AgendaCalendar, ownCalendar } from '@features/agenda/shared/calendars/agenda-entry';
import { CalendarChoiceService } from '@features/agenda/shared/calendars/calendar-choice.service';
import { DeviceAgendaService } from '@features/agenda/shared/calendars/device-agenda.service';
import { AccountService } from '@repositories/account/account.service';
import { DeletionService } from '@ui-kit/dialogs/deletion.service';
import type { icons } from '@ui-kit/icons/icons';
import { combineLatest, filter, map, type Observable, startWith, switchMap } from 'rxjs';

export interface Provider {
  readonly loginVia: LoginVia;
  readonly name: string;
  readonly icon: keyof typeof icons;
}

/**
 * Removal names an account by loginVia and email together, so both have to travel with the
 * DISCONNECT event.
 */
interface ConnectedProvider extends Provider {
  readonly email: string;
}

interface CalendarView extends AgendaCalendar {
  /** What stands in it makes the user busy. */
  readonly isCounting: boolean;
}

export interface PermissionPrefsView {
  /** The outside accounts that are connected. Undefined until they are loaded. */
  readonly providers?: readonly ConnectedProvider[];
  readonly isProviderRefused: boolean;
  /** Those that can give access to contacts and calendars. */
  readonly connectable: readonly Provider[];
  /**
   * Begins with the app's own calendar, so it is not empty even in a browser or before the phone
   * has answered.
   */
  readonly calendars: readonly CalendarView[];
  /** Where the user can let the app read the phone's calendars, if it cannot read any. */
  readonly wayToCalendars?: string;
  /** Whether the phone's address book may be sent; undefined for a user who has never been asked. */
  readonly isUploadEnabled?: boolean;
}

export type PermissionPrefsEvent =
  | { readonly type: 'CONNECT'; readonly loginVia: LoginVia; readonly contacts: boolean; readonly calendar: boolean }
  | { readonly type: 'RETRY_PROVIDERS' | 'OPEN_PHONE_SETTINGS' }
  | { readonly type: 'DISCONNECT'; readonly provider: ConnectedProvider }
  | { readonly type: 'COUNT_CALENDAR'; readonly calendarId: string; readonly isCounting: boolean }
  | { readonly type: 'ENABLE_UPLOAD'; readonly isEnabled: boolean };

/**
 * A way to log in that has no entry here gets the generic icon in provider().
 */
const providerIcons: Readonly<Partial<Record<LoginVia, keyof typeof icons>>> = {
  [LoginVia.MSGRAPH2]: 'kiv-provider-microsoft',
  [LoginVia.GOOGLE]: 'kiv-provider-google',
  [LoginVia.FACEBOOK]: 'kiv-provider-facebook',
  [LoginVia.LINKEDIN]: 'kiv-provider-linkedin',
  [LoginVia.APPLE]: 'kiv-provider-apple',
};

const wayToCalendars: Readonly<Record<DevicePlatform, string>> = {
  ios: $localize`:@@settings_lib.settings.permission_prefs.way_to_calendars.ios:iOS settings > mivora > Allow access to Calendar`,
  android: $localize`:@@settings_lib.settings.permission_prefs.way_to_calendars.android:Settings > Apps > mivora > Permissions > Calendar`,
};

@Injectable()
export class PermissionPrefsViewModel {
  private readonly accounts = inject(AccountService);
  private readonly oAuth = inject(OAuthLoginService);
  private readonly addressBook = inject(LocalContactPermissionStorageService);
  private readonly deletions = inject(DeletionService);
  private readonly device = inject(DeviceAgendaService);
  private readonly native = inject(NativeReadyService);
  private readonly diagnostic = inject(NativeDiagnosticService);
  private readonly choice = inject(CalendarChoiceService);

  /**
   * The consent has three states. hasUploadPermission() is asked only if an answer is stored;
   * otherwise a user who was never asked would look like one who refused.
   */
  private readonly upload = new ViewState({
    isUploadEnabled: this.addressBook.isUploadPermissionSet() ? this.addressBook.hasUploadPermission() : undefined,
  });

  /**
   * Built once with the view model, so it holds the names that oAuth.providers has at that moment.
   * It must stand below oAuth, because fields are initialised in order and provider() reads it.
   */
  private readonly connectable = [LoginVia.MSGRAPH2, LoginVia.GOOGLE].map((it) => this.provider(it));

  /** Undefined until the phone has answered. Read again when the user comes back, maybe from the phone's settings. */
  private readonly deviceCalendars = inject(NativePauseResumeService).event.pipe(
    filter((event) => event === 'RESUME'),
    startWith(undefined),
    switchMap(() => this.device.calendars()),
    startWith(undefined),
  );

  /**
   * combineLatest stays silent until each source has emitted, which is why deviceCalendars starts
   * with undefined: a slow phone does not hold back the accounts. The hint needs an available
   * phone and an empty list. Undefined means no answer yet and gives no hint, [] on ios gives the
   * text for ios, and a single calendar takes it away. A calendar counts unless its id is hidden:
   * if hidden holds '7', calendar '7' gets isCounting false.
   */
  readonly view: Observable<PermissionPrefsView> = combineLatest([
    this.accounts.provider,
    this.accounts.isProviderRefused,
    this.upload,
    this.deviceCalendars,
    this.choice.hidden,
  ]).pipe(
    map(([providers, isProviderRefused, upload, device, hidden]) => ({
      isProviderRefused,
      calendars: [ownCalendar, ...(device ?? [])].map((it) => ({ ...it, isCounting: !hidden.has(it.calendarId) })),
      wayToCalendars: this.native.isAvailable && device?.length === 0 ? wayToCalendars[this.native.platform] : undefined,
      ...upload,
      connectable: this.connectable,
      providers: providers?.map(({ loginVia, email }) => ({ ...this.provider(loginVia), email })),
    })),
  );

  handle(event: PermissionPrefsEvent): Promise<void> | void {
    switch (event.type) {
      // Whatever is not Google goes to Microsoft. This fits the two entries of connectable; a
      // third one there needs its own branch here.
      case 'CONNECT':
        return event.loginVia === LoginVia.GOOGLE
          ? this.oAuth.incrementWithGoogle(event.contacts, event.calendar)
          : this.oAuth.incrementWithMsGraph2(event.contacts, event.calendar);
      case 'RETRY_PROVIDERS':
        return this.accounts.reloadProvider();
      case 'OPEN_PHONE_SETTINGS':
        return this.diagnostic.switchToSettings();
      case 'DISCONNECT':
        return this.disconnect(event.provider);
      case 'COUNT_CALENDAR':
        // The event says what counts, while the choice keeps what is hidden, hence the negation.
        return this.choice.setHidden(event.calendarId, !event.isCounting);
      case 'ENABLE_UPLOAD':
        // Taking the consent back leaves that to read: the app can still offer the phone's contacts.
        if (event.isEnabled) this.addressBook.setReadPermission(true);
        this.addressBook.setUploadPermission(event.isEnabled);
        // The stored permission is read only when the view model is created, so without this
        // update the view would keep the old answer.
        return this.upload.update({ isUploadEnabled: event.isEnabled });
    }
  }

  private provider(loginVia: LoginVia): Provider {
    return { loginVia, name: this.oAuth.providers.get(loginVia)?.name ?? '', icon: providerIcons[loginVia] ?? 'kiv-provider-generic' };
  }

  /**
   * The removal is handed to the dialog as run and does not start here. The row goes when
   * accounts.provider emits a list without the account.
   */
  private disconnect({ loginVia, email, name }: ConnectedProvider): void {
    void this.deletions.ask({
      title: $localize`:@@settings_lib.settings.permission_prefs.disconnect.title:Disconnect ${name}:provider:?`,
      text: $localize`:@@settings_lib.settings.permission_prefs.disconnect.text:You will no longer be able to log in with ${email}:email:, and the app will stop reading its contacts and calendar.`,
      answers: [$localize`:@@cancel:Cancel`, $localize`:@@settings_lib.settings.permission_prefs.disconnect:Disconnect`],
      run: () => this.accounts.removeProvider(loginVia, email),
    });
  }
}
