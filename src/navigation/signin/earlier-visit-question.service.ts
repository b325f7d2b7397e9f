import { inject, Injectable, Injector } from '@angular/core';
import { OrgAnonConfigId } from '@core/ids/org-ids';
import { log } from '@core/log/logger';
import { completeOrLatest } from '@core/requests/complete-or-latest';
import { AccountStorageService } from '@core/session/account-storage.service';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { chatAfterVisit } from '@core/session/exhibitor-chat';
import { OrgAnonJwt } from '@core/session/jwt';
import { LoginActionService } from '@core/session/login-action.service';
import { ReloadService } from '@core/session/reload.service';
import { VisitService } from '@core/session/visit.service';
import { WantedPlaceService } from '@core/session/wanted-place.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { firstValueFrom, from } from 'rxjs';
import { namesPeople, unsent } from '../history/unsent-entries';
import { EntranceService } from './entrance.service';

interface Question {
  readonly title: string;
  readonly text: string;
}

const entries: Question = {
  title: $localize`:@@earlier_visit.again.title:Are these entries yours?`,
  text: $localize`:@@earlier_visit.entries:Somebody has entered favourites, notes, messages or an order here. If that was you, they come along into your account. If not, all that was entered here without an account is deleted.`,
};

const order: Question = {
  title: entries.title,
  text: $localize`:@@earlier_visit.order:Somebody has begun an order here. If that was you, you can go on with it. If not, all that was entered here without an account is deleted, also favourites, notes and messages.`,
};

const chat: Question = {
  title: entries.title,
  text: $localize`:@@earlier_visit.chat:Somebody has written to an exhibitor here. If that was you, you can go on with it. If not, all that was entered here without an account is deleted, also favourites, notes and an unfinished order.`,
};

const shown = { order, chat } as const;

const changes: Question = {
  title: $localize`:@@earlier_visit.changes.title:Are the latest changes yours?`,
  text: $localize`:@@earlier_visit.changes:The event was opened here again, and favourites or notes were changed. If that was you, the changes come along into your account. If not, only they are deleted.`,
};

/** Asks whose the entries of an earlier visit are, before they go to an account, or an order or a chat shows: others may use the device, too. */
@Injectable({ providedIn: 'root' })
export class EarlierVisitQuestionService {
  private readonly entries = inject(AccountStorageService);
  private readonly visits = inject(VisitService);
  private readonly session = inject(AuthPersistenceService);
  private readonly dialogs = inject(GenericDialogService);
  private readonly wanted = inject(WantedPlaceService);
  private readonly reload = inject(ReloadService);
  private readonly injector = inject(Injector);

  /** Whether the visitor goes on to an account. If what is here was somebody else's, they do so at `place`, the part of a URL after "#". */
  async mayGoOn(place: string): Promise<boolean> {
    if (this.visits.isUnsure) {
      return this.settle(this.hasEntries() ? await this.ask(entries, true) : 'KEEP', place);
    }
    if (!this.visits.hasChanges) return true;
    const choice = await this.ask(changes, true);
    if (choice) this.visits.settleChanges(choice === 'KEEP');
    return !!choice;
  }

  /**
   * For an order or a chat that was begun before the address was opened. Whether it may show: if it was somebody else's, `place` opens anew without
   * it. Asks until there is an answer, or its place on the screen `isLeft`.
   */
  async mayShow(what: keyof typeof shown, place: string, isLeft: () => boolean): Promise<boolean> {
    return this.settle(await this.insist(shown[what], isLeft), place);
  }

  /** For a link that somebody has waited for, while others may have used the device. */
  async askAboutChanges(): Promise<void> {
    this.visits.settleChanges((await this.insist(changes)) === 'KEEP');
  }

  /** For a login that was left open, at which somebody else may be by now. Until there is an answer, nothing goes to an account. */
  async askAgain(): Promise<void> {
    // A login in another tab has decided it. Nobody else uses a phone's app.
    if (this.session.isLoggedOut || this.entries.isPhoneApp) return;
    this.visits.doubt();
    if (!this.hasEntries()) return;
    if ((await this.insist(entries)) === 'KEEP') return this.visits.settle(true);
    this.wanted.leave();
    await this.deleteAll('/ngx-signin/ticket/menu');
  }

  private async settle(choice: 'KEEP' | 'DELETE' | '' | undefined, place: string): Promise<boolean> {
    if (choice === 'KEEP') this.visits.settle(true);
    else if (choice) await this.deleteAll(place);
    return choice === 'KEEP';
  }

  /** Also from the page, which still has them. */
  private async deleteAll(place: string): Promise<void> {
    this.visits.settle(false);
    this.session.isLoggedOut = true; // what they have not sent holds nothing back
    await this.replaceSession();
    const next = place.replace(/VENDOR_ANON-[^/?]+/, (chatId) => chatAfterVisit(chatId, this.session.getAuth()));
    this.reload.load(`${this.reload.baseUrl}#${next}`);
  }

  /** Whoever has the session of a visitor reads their chats, and writes in them. Without a new one, the visit ends. */
  private async replaceSession(): Promise<void> {
    const visitor = this.session.getAuth();
    if (!(visitor instanceof OrgAnonJwt)) return;
    await completeOrLatest(from(this.enterAnew(visitor)), () => true);
    if (this.session.getAuth()?.sessionId === visitor.sessionId) this.session.endVisit();
  }

  private async enterAnew({ orgId, configId }: OrgAnonJwt): Promise<void> {
    try {
      const link = configId && (await this.injector.get(EntranceService).link(OrgAnonConfigId.make(orgId, configId)));
      if (link) await this.injector.get(LoginActionService).startVisit(link);
    } catch (error) {
      log.warn('no new session for the next visitor:', error);
    }
  }

  private hasEntries(): boolean {
    const isAny = (key: string, isEntered: (value: never) => boolean) =>
      this.entries.getAll<never>(key).some(([, value]) => isEntered(value));
    return this.visits.isAnyShared || isAny('Mivora-ticket-shop-', namesPeople) || unsent.some((it) => isAny(it.key, it.isAny));
  }

  /** Back is no answer. */
  private async insist(question: Question, isLeft = () => false): Promise<'KEEP' | 'DELETE' | undefined> {
    while (!isLeft()) {
      const choice = await this.ask(question);
      if (choice) return choice;
    }
    return undefined;
  }

  private ask(question: Question, closeButton = false): Promise<'KEEP' | 'DELETE' | '' | undefined> {
    const answer = this.dialogs.open<'KEEP' | 'DELETE'>({
      ...question,
      closeButton,
      cancelButton: { label: $localize`:@@earlier_visit.delete:No, delete them`, action: 'DELETE' },
      submitButton: { label: $localize`:@@earlier_visit.keep:Yes, keep them`, action: 'KEEP' },
    });
    return firstValueFrom(answer);
  }
}
