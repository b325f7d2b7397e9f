/*
 * Binds tokens to thin wrappers that fetch the real code with `import()` when they are used. The
 * factories take the `Injector` while they run, because `inject` no longer works once an import
 * has finished; the loaded class is then requested from that injector. What happens when loading
 * fails depends on the loader: a plain `import()` rejects towards the caller, while
 * `importWhenConnected` serves code that no press has asked for. The last factory differs from the
 * others, as it starts features that run for the whole session.
 */
import { inject, Injector, type Provider } from '@angular/core';
import { ATTENDANCE, type Attendance } from '@core/analytics/attendance';
import { askAboutTexts } from '@core/forms/others-texts';
import type { OrgProfileId, OrgVendorId } from '@core/ids/org-ids';
import { loadPressed } from '@core/lazy-load/load-pressed';
import { importWhenConnected } from '@core/lazy-load/missing-code';
import { log } from '@core/log/logger';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { MessageType } from '@core/messages/message-type.api';
import type { ChannelMessageJson } from '@core/requests/call';
import { ERROR_NOTIFICATION, type ErrorNotification } from '@core/requests/interceptors';
import { AccountStorageService } from '@core/session/account-storage.service';
import { ENTERED_CALL_KEY, RINGING_CALL_KEY } from '@features/calls/ringing-call';
import { SECTION_FORM } from '@features/exhibitors/shared/profile/section-form';
import type { VendorEditSection } from '@features/exhibitors/shared/profile/vendor-display-view';
import { SPEAKER_FORM } from '@features/participants/shared/detail/speaker-form';
import { SESSION_PANEL, type SessionPanelParams } from '@features/programme/shared/grid/session-panel';
import { HEADER_POPUPS } from '@navigation/header/header-popups';
import { SPEAKER_RATING_DIALOG, type SpeakerRatingDialog } from '@navigation/hyperlinks/speaker-rating-dialog';
import { VIDEO_ROOM_CALL, type VideoRoomCall } from '@navigation/hyperlinks/video-room-call';
import { ACCESS_DIALOG, type AccessDialog } from '@navigation/signin/access-dialog';
import { START_SESSION_FEATURES } from '@navigation/startup/autostart';
import { EndedSessionService } from '@navigation/startup/ended-session.service';
import { OPEN_DEBUG_MENU } from '@navigation/user-menu/open-debug-menu';
import type { MarkableId } from '@repositories/favorite/favorite-note.api';
import { KEPT_NOTE } from '@repositories/favorite/kept-note';
import type { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { exhaustMap } from 'rxjs';

/** Services that lower layers inject by a token, and that are loaded when first used. */
export const lazyServices: Provider[] = [
  { provide: ERROR_NOTIFICATION, useFactory: lazyErrorNotification },
  { provide: ATTENDANCE, useFactory: lazyAttendance },
  { provide: SPEAKER_RATING_DIALOG, useFactory: lazySpeakerRatingDialog },
  { provide: VIDEO_ROOM_CALL, useFactory: lazyVideoRoomCall },
  { provide: ACCESS_DIALOG, useFactory: lazyAccessDialog },
  {
    provide: HEADER_POPUPS,
    useValue: {
      // These give component classes and not services, so they need no injector. Wrapping the
      // imports in functions keeps them from loading at startup.
      chats: () => import('@features/inbox/pages/inbox-popup.component').then((m) => m.InboxPopupViewComponent),
      calendar: () => import('@features/agenda/list/calendar-popup.component').then((m) => m.CalendarListPopupViewComponent),
      contacts: () => import('@features/contacts/directory/directory-popup.component').then((m) => m.DirectoryPopupViewComponent),
    },
  },
  { provide: SPEAKER_FORM, useFactory: lazySpeakerForm },
  { provide: SECTION_FORM, useFactory: lazySectionForm },
  { provide: SESSION_PANEL, useFactory: lazySessionPanel },
  { provide: KEPT_NOTE, useFactory: lazyKeptNote },
  { provide: OPEN_DEBUG_MENU, useFactory: lazyDebugMenu },
  { provide: START_SESSION_FEATURES, useFactory: lazySessionFeatures },
];

/**
 * Shared by the preload and the wrapper below, so both ask for the same module. Once it has
 * loaded, a further `import()` gets it without the network.
 */
const loadErrorNotification = () => import('@ui-kit/error-notification/error-notification.service');

/** Loads the error popup in advance: it cannot be loaded once the connection is lost. */
export function preloadErrorNotification(): void {
  // Nobody waits for this result, so a failure is only logged. The wrapper below tries the import
  // again when a popup is needed.
  importWhenConnected(loadErrorNotification).catch((error) => log.error('cannot load the error popups:', error));
}

/**
 * Apart from `waitForNetwork`, the methods go through `use`. They return at once, and the popup
 * follows when its code is there.
 */
function lazyErrorNotification(): ErrorNotification {
  const injector = inject(Injector);
  // Must not let a failed import escape. It would reach the application's error handler as an
  // uncaught error, which asks this same wrapper for a popup, whose import would fail again, and
  // so on.
  const use = (tell: (errors: ErrorNotificationService) => void, otherwise?: () => void) =>
    void loadErrorNotification().then(
      (m) => tell(injector.get(m.ErrorNotificationService)),
      (error) => {
        // As the second argument of `then`, this handles only a failed import. An error thrown by
        // `tell` is not swallowed here.
        log.error('cannot load the error popups:', error);
        otherwise?.();
      },
    );
  return {
    showGenericErrorPopup: () => use((it) => it.showGenericErrorPopup()),
    // A page that has just been opened may not even have the popup yet.
    showNewVersionPopup: () =>
      use(
        (it) => it.showNewVersionPopup(),
        () => location.reload(),
      ),
    showServiceNotAvailablePopup: () => {
      // The popup of the failed action comes before this one is loaded.
      const failedAt = performance.now();
      // The time is taken before the import and not inside the callback. If the action failed at
      // 5000 ms and the code arrives at 5800 ms, the service still gets 5000.
      use((it) => it.showServiceNotAvailablePopup(failedAt));
    },
    showNoNetworkToast: () => use((it) => it.showNoNetworkToast()),
    // Does not use `use`, since `goOn` must not get lost: it waits for the connection to load the
    // code, and if loading fails all the same, `goOn` runs directly as the rejection handler.
    waitForNetwork: (goOn) =>
      void importWhenConnected(loadErrorNotification).then((m) => injector.get(m.ErrorNotificationService).waitForNetwork(goOn), goOn),
  };
}

/**
 * The caller gets one promise for both steps, so a failed import and a failed `isLocal` reject in
 * the same way.
 */
function lazyAttendance(): Attendance {
  const injector = inject(Injector);
  return {
    isLocal: (orgId) => import('@navigation/startup/session-services').then((m) => injector.get(m.AttendanceService).isLocal(orgId)),
  };
}

function lazySpeakerRatingDialog(): SpeakerRatingDialog {
  const injector = inject(Injector);
  const load = () => import('@features/programme/rating/speaker-rating-dialog.service');
  return { open: (orgEventId) => load().then((m) => injector.get(m.SpeakerRatingDialogService).open(orgEventId)) };
}

function lazySpeakerForm(): (orgProfileId: OrgProfileId) => Promise<void> {
  const injector = inject(Injector);
  const load = () => import('@admin/people/form/person-form.service');
  // `loadPressed` can resolve without a module. `m &&` then ends the chain quietly, so a resolved
  // promise does not prove that the form was opened.
  return (id) => loadPressed(load).then((m) => m && injector.get(m.PersonFormService).openSpeaker(id));
}

function lazySectionForm(): (orgVendorId: OrgVendorId, section: VendorEditSection) => Promise<void> {
  const injector = inject(Injector);
  const load = () => import('@features/exhibitors/edit/section-form.service');
  // Guards against a missing module in the same way as the speaker form.
  return (id, section) => loadPressed(load).then((m) => m && injector.get(m.SectionFormService).open(id, section));
}

function lazySessionPanel(): (params: SessionPanelParams, anchor: DOMRect) => Promise<unknown> {
  const injector = inject(Injector);
  const load = () => import('@admin/lectures/planning/panel/session-panel.service');
  // The anchor is a rectangle measured before the import and not an element, so it keeps its place
  // even if the page moves while the code loads.
  return (params, anchor) => load().then((m) => injector.get(m.SessionPanelService).open(params, anchor));
}

function lazyDebugMenu(): () => Promise<void> {
  const injector = inject(Injector);
  // The module exports a function and not a service, so the injector itself is handed over.
  return () => import('@debug/menu/debug-menu.component').then((m) => m.openDebugMenu(injector));
}

function lazyKeptNote(): (id: MarkableId) => void {
  const injector = inject(Injector);
  const load = () => importWhenConnected(() => import('@ui-kit/favorites/kept-note.service'));
  // Returns nothing to wait for: the caller goes on, and the note may appear later, once the
  // connection allows the import.
  return (id) => void load().then((m) => injector.get(m.KeptNoteService).tell(id));
}

function lazyVideoRoomCall(): VideoRoomCall {
  const injector = inject(Injector);
  const load = () => import('@features/calls/shared/lazy-phone-call.service');
  // Whoever asks through this token joins at once; the choice is fixed here and not left to the
  // caller.
  return (chatId, personalRoom) =>
    load().then((m) => injector.get(m.LazyPhoneCallService).create({ chatId, personalRoom, joinImmediately: true }));
}

function lazyAccessDialog(): AccessDialog {
  const injector = inject(Injector);
  const load = () => import('@features/signin/access/access-dialog.service');
  return { open: (way) => load().then((m) => injector.get(m.AccessDialogService).open(way)) };
}

/**
 * Works in two stages. The factory injects what it needs while that is possible, and the function
 * it returns starts the features later. Each call of that function adds another subscription and
 * another message handler, so it is meant to run once per application.
 */
function lazySessionFeatures(): () => void {
  const injector = inject(Injector);
  const loadEnrollments = () => import('@features/programme/shared/participation/watch-enrollments');
  const loadSessionEnd = () => import('@features/signin/session-end/session-end.service');
  const loadCalls = () => import('@features/calls/phone-overlay.service');
  const messages = inject(IncomingMessageService);
  const ended = inject(EndedSessionService);
  const storage = inject(AccountStorageService);
  const loadTexts = () => importWhenConnected(() => import('@ui-kit/dialogs/others-texts-dialog.component'));
  return () => {
    preloadErrorNotification();
    // Only registers the question. The dialog is loaded when there are texts to ask about.
    askAboutTexts((texts) => loadTexts().then((m) => injector.get(m.OthersTextsService).ask(texts)));
    // `exhaustMap` ignores further requests while one is being loaded or answered, so two
    // questions about the end of a session cannot overlap.
    ended.asks
      .pipe(exhaustMap((jwt) => importWhenConnected(loadSessionEnd).then((m) => injector.get(m.SessionEndService).ask(jwt))))
      .subscribe();
    void importWhenConnected(loadEnrollments).then((m) => m.watchEnrollments(injector));
    // A call can come in on any screen. The code for it loads with the first message about one, and hears the early messages then.
    let early: ChannelMessageJson[] | undefined = [];
    // `early` is both the buffer and the sign that the code is not ready. `push` returns the new
    // length: the first message gives 1 and starts the import, the second gives 2 and only waits.
    // After loading, `early?.push` gives undefined, which is not 1 either, so this handler returns
    // without collecting anything.
    messages.on(MessageType.PHONE_CHANGE, (data: object) => {
      if (early?.push({ type: 'PHONE_CHANGE', data }) !== 1) return;
      void importWhenConnected(loadCalls).then((m) => {
        // Requested for its effect alone: the service has to exist before the early messages are
        // replayed, or it would miss them.
        injector.get(m.PhoneOverlayService);
        const missed = early;
        // Cleared before the replay, because `handleReply` also reaches the handler above. With
        // the buffer still in place, the messages would be added to the very list that is being
        // replayed.
        early = undefined;
        messages.handleReply(missed);
      });
    });
    // Replays calls that storage still knows about, for instance after a reload, as if a message
    // had just come in. This has to follow the registration above, or nobody would hear it. With
    // both ids present, the first starts the import and the second waits in `early`.
    for (const phoneId of [storage.get<string>(RINGING_CALL_KEY), storage.get<string>(ENTERED_CALL_KEY, 'TAB')])
      if (phoneId) messages.handleReply([{ type: 'PHONE_CHANGE', data: { phoneId } }]);
  };
}
