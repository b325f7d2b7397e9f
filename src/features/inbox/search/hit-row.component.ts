/*
 * Draws one row of the hits from a hit and a reference date. The name of the chat and the contact
 * of the sender are looked up in streams that follow the hit input, and the snippet and the time
 * are computed from signals, so the row updates itself when it is given another hit.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { LoginService } from '@core/session/login.service';
import { ClockService } from '@core/time/clock.service';
import type { ReferenceDate } from '@core/time/reference-date';
import { ChatIconComponent } from '@features/chat/shared/names/chat-icon.component';
import { ChatNameService } from '@features/chat/shared/names/chat-name.service';
import type { ChatHit } from '@repositories/chat-search/chat-search.service';
import { ContactService } from '@repositories/contact/contact.service';
import { MarkedTextComponent } from '@ui-kit/marked-text/marked-text.component';
import { switchMap } from 'rxjs';
import { senderPrefix } from '../list/preview-text';

/** A found message: its chat, when it was written and by whom, and the words around the match. */
@Component({
  selector: 'kiv-inbox-lib-inbox-search-result',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ChatIconComponent, MarkedTextComponent],
  template: `
    <kiv-chat-lib-icon [chatId]="hit().chatBlurbId.chatId" />
    @if (name(); as name) {
      <span class="name">{{ name }}</span>
    } @else {
      <span class="name"><span class="mv-bone"></span></span>
    }
    <span class="time">{{ time() }}</span>
    <mv-marked-text class="snippet" dir="auto" [text]="text()" />
  `,
  styleUrls: ['../list/inbox-chat-row.component.scss', './hit-row.component.scss'],
})
export class HitRowComponent {
  readonly hit = input.required<ChatHit>();
  readonly referenceDate = input.required<ReferenceDate>();

  private readonly names = inject(ChatNameService);
  private readonly contacts = inject(ContactService);
  private readonly clock = inject(ClockService).here;
  /**
   * Read once when the row is created; it is no signal, so the computed text does not follow it.
   */
  private readonly ownId = inject(LoginService).accountId();

  /**
   * switchMap drops the lookup for the former chat as soon as another hit is set. Until a first
   * name comes the signal is undefined, and the template shows the bone.
   */
  protected readonly name = toSignal(toObservable(this.hit).pipe(switchMap(({ chatBlurbId }) => this.names.name(chatBlurbId.chatId))));
  private readonly sender = toSignal(
    toObservable(this.hit).pipe(switchMap(({ accountId }) => this.contacts.contactModel(accountId, true))),
  );
  /**
   * The prefix goes before the snippet as a part of its own with isMatch false, so it never counts
   * as found. It is computed again once the sender is known; until then senderPrefix receives
   * undefined.
   */
  protected readonly text = computed(() => [
    { text: senderPrefix(this.hit().chatBlurbId.chatId, this.hit().accountId === this.ownId, this.sender()), isMatch: false },
    ...this.hit().snippet,
  ]);
  /**
   * The present moment comes from the input, so the text is computed anew with each reference
   * date.
   */
  protected readonly time = computed(() => this.clock.past(this.hit().time, this.referenceDate().now));
}
