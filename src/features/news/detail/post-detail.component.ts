import { ChangeDetectionStrategy, Component, computed, effect, inject, input, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { ChatId } from '@core/ids/chat-id';
import type { OrgPostId } from '@core/ids/org-ids';
import type { BlurbCollectionOptions } from '@features/chat/shared/chat-view';
import { ConversationComponent } from '@features/chat/shared/conversation/conversation.component';
import { UnsentTextComponent } from '@features/chat/shared/input/unsent-text.component';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import type { PostModel } from '@repositories/post/post.service';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { RenderedMarkdownComponent } from '@ui-kit/markdown/rendered-markdown.component';
import { CommentCountComponent } from '../post/comment-count.component';
import { NewsMemory } from '../post/news-memory.service';
import { PostHeroComponent } from '../post/post-hero.component';
import { PostMediaComponent } from '../post/post-media.component';
import { PostSkeletonComponent } from '../post/post-skeleton.component';
import { PostDetailViewModel } from './post-detail.view-model';

const absenceTexts = {
  MISSING: {
    heading: $localize`:@@news_lib.missing.title:This post does not exist`,
    text: $localize`:@@news_lib.missing.text:The organisers may have deleted it.`,
  },
  FORBIDDEN: {
    heading: $localize`:@@news_lib.forbidden.title:You do not have access to this post`,
    text: $localize`:@@news_lib.forbidden.text:It may be only for participants of the event.`,
  },
};

/** A post with its comments, the newest first. */
@Component({
  selector: 'kiv-news-lib-post-detail',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    CommentCountComponent,
    ConversationComponent,
    EmptyStateComponent,
    LoadErrorComponent,
    MatButton,
    PostHeroComponent,
    PostMediaComponent,
    PostSkeletonComponent,
    RenderedMarkdownComponent,
    UnsentTextComponent,
  ],
  providers: [PostDetailViewModel],
  templateUrl: './post-detail.component.html',
  styleUrl: './post-detail.component.scss',
  host: { '[class.phone]': 'isPhone' },
})
export class PostDetailComponent {
  readonly orgPostId = input.required<OrgPostId>();

  protected readonly viewModel = inject(PostDetailViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  protected readonly isPhone = inject(DeviceDetectService).isPhone;
  protected readonly absenceTexts = absenceTexts;
  protected readonly chatId = computed(() => ChatId.fromOrgPostId(this.orgPostId()));
  protected readonly commentOptions: BlurbCollectionOptions = { displayStyle: 'COMMENT', direction: 'TOP_DOWN', isInPage: true };

  private readonly memory = inject(NewsMemory);
  private readonly comments = viewChild(ConversationComponent);

  constructor() {
    this.viewModel.params.bind(() => ({ orgPostId: this.orgPostId() }));
    showMobileHeader(
      () => this.view()?.header,
      (event) => this.viewModel.handle(event),
    );
    effect(() => {
      const field = this.comments()?.field();
      if (!field || this.memory.toComment !== this.orgPostId()) return;
      this.memory.toComment = undefined;
      field.focus();
    });
  }

  protected openMenu({ currentTarget }: Event, post: PostModel): void {
    this.viewModel.handle({ type: 'MENU', post, button: currentTarget as HTMLElement });
  }
}
