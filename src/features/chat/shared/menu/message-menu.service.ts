/*
 * Works out which actions a chat message offers, shows them in a dialog on phones or in a menu at
 * the button elsewhere, and hands the chosen one back as a BlurbAction. hasMenu() answers at once
 * and therefore counts the user as no moderator; open() first finds out about that and then asks
 * menuButtons() again. Each button key is joined with its look and with the event that the caller
 * receives. No menu appears until the observable from open() is subscribed to.
 */
import { Dialog } from '@angular/cdk/dialog';
import { inject, Injectable } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { ChatBlurbId, type ChatId } from '@core/ids/chat-id';
import { LoginService } from '@core/session/login.service';
import type { BlurbModel } from '@repositories/chat/blurb-model';
import { moderatorsOf } from '@repositories/chat/moderators.api';
import { GroupService } from '@repositories/group/group.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { ActionMenuService } from '@ui-kit/action-sheet/action-menu.service';
import type { ActionSheetAction } from '@ui-kit/action-sheet/action-sheet.component';
import { filter, map, merge, type Observable, of, switchMap, take, timer } from 'rxjs';
import type { BlurbAction } from '../chat-view';
import { type FullscreenStreakMenu, FullscreenStreakMenuComponent } from './fullscreen-streak-menu.component';
import { menuButtons, type StreakMenuButton } from './menu-buttons';

/** How long the menu waits to know whether the user keeps order in the chat, in milliseconds. Mostly that is known already. */
const PATIENCE = 500;

/** Opens the menu of a message. Nothing is made for it before. */
@Injectable({ providedIn: 'root' })
export class MessageMenuService {
  private readonly device = inject(DeviceDetectService);
  private readonly login = inject(LoginService);
  /**
   * Read once, when the service is created; hasMenu() and open() both work with this copy.
   */
  private readonly isLoggedIn = this.login.isLoggedIn();
  private readonly groups = inject(GroupService);
  private readonly organizations = inject(OrganizationService);
  private readonly menus = inject(ActionMenuService);
  private readonly dialog = inject(Dialog);

  hasMenu(blurb: BlurbModel): boolean {
    return menuButtons(blurb, { isLoggedIn: this.isLoggedIn, isModerator: false }).length > 0;
  }

  /** Emits what the user chooses, during the press. `message` is the element that shows it. */
  open(blurb: BlurbModel, button: HTMLElement, message: HTMLElement): Observable<BlurbAction | undefined> {
    // Own messages and users who are not logged in skip the lookup. Without take(1) a later answer
    // would run the switchMap again and open a second menu.
    const mayModerate = this.isLoggedIn && !blurb.isMyself ? this.isModerator(blurb.chatId).pipe(take(1)) : of(false);
    return mayModerate.pipe(
      switchMap((isModerator) => {
        const buttons = menuButtons(blurb, { isLoggedIn: this.isLoggedIn, isModerator });
        const actions = buttons.map((it) => ({ ...looks[it], event: actionOf(it, blurb) }));
        return this.device.isPhone ? this.openFullscreen(actions, message) : this.menus.open(button, title, actions);
      }),
    );
  }

  private openFullscreen(actions: FullscreenStreakMenu['actions'], message: HTMLElement): Observable<BlurbAction | undefined> {
    const menu = this.dialog.open<BlurbAction, FullscreenStreakMenu>(FullscreenStreakMenuComponent, {
      data: { actions, message },
      ariaLabel: title,
      ariaModal: true,
      autoFocus: '.actions', // so that no action is highlighted at first
      backdropClass: 'cdk-overlay-dark-backdrop',
    });
    // The CDK emits undefined here when the dialog is closed without a result, for instance with
    // Escape.
    return menu.closed;
  }

  /** The backend decides; this is what the client can know of it. */
  private isModerator(chatId: ChatId): Observable<boolean> {
    // Only undefined is held back; a known false passes just like true.
    const models = this.moderated(chatId).pipe(filter((it) => it !== undefined));
    // The first answer wins, as open() takes just one. A model that arrives after 120 ms beats the
    // timer; one that needs 700 ms comes too late, and the menu has opened with false.
    return merge(models, timer(PATIENCE).pipe(map(() => false)));
  }

  /** Undefined until it is known. */
  private moderated(chatId: ChatId): Observable<boolean | undefined> {
    const { groupId, orgId } = moderatorsOf(chatId);
    // The assertion leans on open(), which asks only for users who are logged in.
    const accountId = this.login.accountId()!;
    // A model that is still undefined is passed on as it is, so that isModerator() goes on waiting
    // instead of taking it for a no.
    if (groupId) return this.groups.groupModel(groupId, true).pipe(map((it) => it && it.isNormal() && it.admins.includes(accountId)));
    if (orgId) return this.organizations.organizationModel(orgId, true).pipe(map((it) => it && it.isNormal() && it.iAmAdmin));
    return of(false);
  }
}

const title = $localize`:@@chat_lib.message_menu.title:Message menu`;

/**
 * The Record makes the compiler demand a look for each button key. The event is left out because
 * it depends on the message; open() adds it.
 */
const looks: Readonly<Record<StreakMenuButton, Omit<ActionSheetAction<BlurbAction>, 'event'>>> = {
  COPY: { label: $localize`:@@chat_lib.message_menu.copy:Copy text`, icon: 'kiv-copy' },
  SHARE: { label: $localize`:@@chat_lib.message_menu.share:Share`, icon: 'kiv-share' },
  REPORT: { label: $localize`:@@chat_lib.message_menu.report:Report`, icon: 'kiv-report' },
  DELETE: { label: $localize`:@@chat_lib.message_menu.delete:Delete`, icon: 'kiv-delete', isDestructive: true },
};

function actionOf(type: StreakMenuButton, blurb: BlurbModel): BlurbAction {
  // Copying needs the text itself, and the `in` check narrows the union to the blurbs that have
  // one. The other actions carry only the id of the message.
  if (type === 'COPY') return { type, text: 'fulltext' in blurb ? blurb.fulltext : '' };
  return { type, chatBlurbId: ChatBlurbId.make(blurb.chatId, blurb.blurbId) };
}
