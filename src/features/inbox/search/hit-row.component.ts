import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { ClockService } from '@core/time/clock.service';
import type { ReferenceDate } from '@core/time/reference-date';
import { ChatIconComponent } from '@features/chat/shared/names/chat-icon.component';
import { ChatNameService } from '@features/chat/shared/names/chat-name.service';
import type { ChatHit } from '@repositories/chat-search/chat-search.service';
import { MarkedTextComponent } from '@ui-kit/marked-text/marked-text.component';
import { switchMap } from 'rxjs';

/** A found message: its chat, when it was written, and the words around the match. */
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
    <mv-marked-text class="snippet" dir="auto" [text]="hit().snippet" />
  `,
  styleUrls: ['../list/inbox-chat-row.component.scss', './hit-row.component.scss'],
})
export class HitRowComponent {
  readonly hit = input.required<ChatHit>();
  readonly referenceDate = input.required<ReferenceDate>();

  private readonly names = inject(ChatNameService);
  private readonly clock = inject(ClockService).here;

  protected readonly name = toSignal(toObservable(this.hit).pipe(switchMap(({ chatBlurbId }) => this.names.name(chatBlurbId.chatId))));
  protected readonly time = computed(() => this.clock.past(this.hit().time, this.referenceDate().now));
}
