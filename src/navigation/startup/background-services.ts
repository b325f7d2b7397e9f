// Loaded when the first screen is complete.
import { inject } from '@angular/core';
import { ChannelMessageSubscriptionService } from '@core/push/channel-message-subscription.service';
import { LoginService } from '@core/session/login.service';
import { OrgAccessPermissionsService } from '@repositories/org-access/org-access-permissions.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { OrgNewsService } from '@repositories/org-news/org-news.service';
import { VisitorChatsService } from '@repositories/chat/visitor-chats.service';
import { InboxUnreadCountService } from '@repositories/unread/inbox-unread-count.service';
import { GeneratedFileReadyNotificationService } from '@ui-kit/file-transfer/generated-files/generated-file-ready-notification.service';
import { distinctUntilChanged, map, of, switchMap } from 'rxjs';
import { MenuService } from '../menu/menu.service';
import { MenuNewsService } from '../menu/menu-news.service';
import { MeetingRemindersService } from '../user-menu/meeting-reminders.service';
import { LanguageChangePopupService } from './language-change-popup.service';
import { LaterFilesService } from './later-files.service';
import { TimeZoneChangePopupService } from './time-zone-change-popup.service';

/** Starts what runs behind every screen of a session, and can wait until the first one is complete. */
export function startBackgroundServices(): void {
  // Each `inject` here has to run synchronously, within the context that `BackgroundStartService`
  // opens for this call.
  const [menu, unread] = [inject(MenuService), inject(MenuNewsService)];
  inject(ChannelMessageSubscriptionService).subscribeOrg(menu.orgId);
  inject(TimeZoneChangePopupService).watch();
  const [login, organizations] = [inject(LoginService), inject(OrganizationService)];
  // Tells whether the user organises the open event. Without an organization ID it still emits, so
  // that the answer of the former event does not linger: an administrator gets true, anybody else
  // false. `switchMap` drops the former organization as soon as another is opened.
  const organises = menu.orgId.pipe(
    switchMap((orgId) => (orgId ? organizations.organizationModel(orgId, true) : of(undefined))),
    map((organization) => login.isAdmin() || !!organization?.iAmAdmin),
  );
  void inject(LaterFilesService).fetch(organises);
  // Visitors get their chat count from another source than users who are logged in, and both write
  // to `unread.chats`. The early return keeps the two from overwriting each other. What stands
  // above runs for visitors too.
  if (!login.isLoggedIn()) {
    inject(VisitorChatsService)
      .unread.pipe(map(({ length }) => length))
      .subscribe(unread.chats);
    return;
  }
  inject(InboxUnreadCountService).count.subscribe(unread.chats);
  inject(MeetingRemindersService)
    .reminders.pipe(map(({ length }) => length))
    .subscribe(unread.meetings);
  // Becomes undefined where access is missing or not visible. Permissions that change while the
  // same event stays visible are swallowed by `distinctUntilChanged`, so the news is not requested
  // anew for them.
  const openOrgId = menu.orgId.pipe(
    inject(OrgAccessPermissionsService).permissions(true),
    map((access) => (access?.isVisible ? access.orgId : undefined)),
    distinctUntilChanged(),
  );
  inject(OrgNewsService).eventWithNews(openOrgId).subscribe(unread.newsOrgId);
  inject(LanguageChangePopupService).watch();
  void inject(GeneratedFileReadyNotificationService).notifyWhenReady();
}
