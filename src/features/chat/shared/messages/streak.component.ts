/*
 * Shows the messages of one streak and passes on what the user does with them. The item is put in
 * display order for the template, and clicks leave as actions that name chat and message. Besides
 * that, an effect asks BlurbService for the rest of each message that is not yet complete.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, input, output } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import { ChatBlurbId } from '@core/ids/chat-id';
import type { BlurbModel } from '@repositories/chat/blurb-model';
import { BlurbService } from '@repositories/chat/blurb.service';
import { FilePreviewComponent } from '@ui-kit/media/file-preview.component';
import type { BlurbAction, StreakBlurb, StreakItem } from '../chat-view';
import { BlurbMarkdownComponent } from './blurb-markdown.component';
import { BubbleComponent } from './bubble.component';
import { ImageStreakComponent } from './image-streak.component';
import { LinkCardComponent } from './link-card.component';
import { StreakContainerComponent } from './streak-container.component';

/** Messages that one person has written in a row. */
@Component({
  selector: 'kiv-chat-lib-streak',
  imports: [
    BlurbMarkdownComponent,
    BubbleComponent,
    FilePreviewComponent,
    ImageStreakComponent,
    LinkCardComponent,
    MatIcon,
    StreakContainerComponent,
  ],
  templateUrl: './streak.component.html',
  styleUrl: './streak.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StreakComponent {
  readonly item = input.required<StreakItem>();
  /** The message whose menu the Tab key reaches, if it is one of these. */
  readonly tabStop = input<BlurbModel>();
  readonly action = output<BlurbAction>();

  /** From top to bottom. */
  protected readonly blurbs = computed(() => {
    const { blurbs, direction } = this.item();
    // reverse() works in place, so it gets a copy: otherwise it would turn round the array that
    // belongs to the input.
    return direction === 'TOP_DOWN' ? [...blurbs].reverse() : blurbs;
  });

  constructor() {
    const blurbs = inject(BlurbService);
    // Runs for the first item and for each new one, so a message that is still incomplete in the
    // next item is asked for again.
    effect(() => {
      for (const blurb of this.item().blurbs) if (!blurb.isComplete) blurbs.complete(blurb);
    });
  }

  protected click(type: 'VIDEO_CLICK' | 'FILE_CLICK', { chatId, blurbId }: StreakBlurb): void {
    this.action.emit({ type, chatBlurbId: ChatBlurbId.make(chatId, blurbId) });
  }
}
