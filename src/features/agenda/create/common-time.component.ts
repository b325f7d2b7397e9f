/*
 * Watches the chat of the event draft, finds the other person's profile, and derives from it the
 * buttons for a meeting at the current event. Each step can end in undefined, and then nothing is
 * rendered. A press on a button leaves the form first and hands the action on afterwards, in a way
 * that depends on whether the form is a dialog or a page.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatDialogRef } from '@angular/material/dialog';
import { MatIcon } from '@angular/material/icon';
import { type ChatId, ChatType } from '@core/ids/chat-id';
import type { OrgProfileId } from '@core/ids/org-ids';
import { LoginService } from '@core/session/login.service';
import { CardIdService } from '@features/participants/shared/card-id.service';
import { type ContactAction, type ContactButton, contactButtons } from '@features/participants/shared/contact/contact-buttons';
import { ViewerService } from '@features/participants/shared/contact/viewer.service';
import { OrgProfileContactActionService } from '@features/participants/shared/org-profile-contact-action.service';
import { HistoryService } from '@navigation/history/history.service';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { combineLatest, map, type Observable, of, switchMap } from 'rxjs';
import { EventDraftService } from './event-draft.service';

/**
 * Exists only with at least one button. Where there is nothing to offer, the whole object is
 * undefined instead of holding an empty list.
 */
interface CommonTime {
  readonly event: string;
  readonly buttons: readonly ContactButton[];
}

/** Offers to look for a common time instead, where the other person takes part in the current event, and people can still meet there. */
@Component({
  selector: 'kiv-create-event-lib-common-time',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, MatIcon],
  template: `
    @if (view(); as view) {
      <p i18n="@@create_event_lib.common_time">Find a time when you are both free at {{ view.event }}</p>
      @for (button of view.buttons; track button.label) {
        <button matButton="outlined" type="button" (click)="find(button.action)">
          <mat-icon [svgIcon]="button.icon" />
          {{ button.label }}
        </button>
      }
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: var(--mv-2);
      align-items: center;

      &:empty {
        display: none;
      }
    }

    p {
      flex: 1 1 15rem;
      margin: 0;
      color: var(--mv-text);
      font: var(--mv-body-s);
      overflow-wrap: anywhere;
    }
  `,
})
export class CommonTimeComponent {
  private readonly login = inject(LoginService);
  private readonly cardIds = inject(CardIdService);
  private readonly profiles = inject(OrgProfileService);
  private readonly viewers = inject(ViewerService);
  private readonly contacts = inject(OrgProfileContactActionService);
  private readonly history = inject(HistoryService);
  private readonly dialogs = inject(DialogService);
  /** Absent on phones. */
  private readonly dialog = inject(MatDialogRef, { optional: true });

  /**
   * Each switchMap drops the lookup for the previous chat, so a slow answer can't show the wrong
   * person. Without a chat or a profile, undefined replaces the old view, and the empty host is
   * hidden by its own style.
   */
  protected readonly view = toSignal(
    inject(EventDraftService)
      .state.select('chatId')
      .pipe(
        switchMap((chatId) => (chatId ? this.participant(chatId) : of(undefined))),
        switchMap((id) => (id ? this.commonTime(id) : of(undefined))),
      ),
  );

  /** The other person of a chat of two. */
  private participant(chatId: ChatId): Observable<OrgProfileId | undefined> {
    // The chat's type decides which id names the other side: an account in a pair chat, a profile
    // in a profile chat. Other chats have no single other person and give undefined.
    const cardId =
      chatId.chatType === ChatType.PAIR
        ? this.cardIds.ofAccount(chatId.remoteId(this.login.accountId() ?? ''))
        : chatId.chatType === ChatType.PROFILE
          ? this.cardIds.ofProfile(chatId.remoteProfileId(this.login.profileId() ?? ''))
          : of(undefined);
    // A card id isn't necessarily a profile of an organization. Only those are objects here, so
    // other kinds end the search.
    return cardId.pipe(map((id) => (typeof id === 'object' ? id : undefined)));
  }

  /**
   * Emits once both profile and viewer are known, and again when either changes.
   */
  private commonTime(id: OrgProfileId): Observable<CommonTime | undefined> {
    return combineLatest([this.profiles.orgProfileModel(id, true), this.viewers.viewer(id.orgId)]).pipe(
      map(([profile, viewer]) => {
        if (!profile?.isNormal() || !viewer.organization) return undefined;
        // Keeps the actions whose type begins with "MEET_" and drops the other ways to make
        // contact. The profile comes after the spread, so it wins over one in the viewer.
        const buttons = contactButtons({ ...viewer, profile }).filter(({ action }) => /^MEET_/.test(action.type));
        return buttons.length ? { event: viewer.organization.name, buttons } : undefined;
      }),
    );
  }

  /** In place of the form, so that nobody comes back to it with a meeting already booked. */
  protected async find(action: ContactAction): Promise<void> {
    // Kept as a function, since the action must not start before the form is out of the way.
    const open = () => this.contacts.handle(action);
    // On a phone the form is a page in the history, so the action takes its place there.
    if (!this.dialog) return this.history.replaceBy(open);
    // Asks before anything changes: a refusal leaves the dialog open and the action undone. The
    // element is there because the button that was pressed is inside the open dialog.
    if (!(await this.dialogs.mayClose(document.getElementById(this.dialog.id)!))) return;
    this.dialog.close();
    await open();
  }
}
