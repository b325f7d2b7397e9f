import { ChangeDetectionStrategy, Component, inject, viewChild } from '@angular/core';
import type { OrgPostId } from '@core/ids/org-ids';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { HistoryService } from '@navigation/history/history.service';
import { closeMobileHeaderButton, submitMobileHeaderButton } from '@navigation/mobile/mobile-header-button';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { injectScreen } from '@navigation/screens/inject-screen';
import { NewsLibRouteService, newsScreens } from '@navigation/screens/news-lib-route.service';
import { PostFormComponent } from './post-form.component';
import { postFormParams, postFormTexts } from './post-form-params';

/** On a phone: a new or a changed post. */
@Component({
  selector: 'kiv-news-lib-mobile-post-form',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PostFormComponent],
  template: `<kiv-news-lib-post-form [params]="params" (saved)="show($event)" />`,
  styles: `
    :host {
      display: grid;
      min-height: 100%;
      background: var(--mv-sheet);
    }
  `,
})
export class PostFormPageComponent {
  private readonly news = inject(NewsLibRouteService);
  private readonly history = inject(HistoryService);
  private readonly historyRoutes = inject(HistoryRouteService);
  private readonly form = viewChild(PostFormComponent);
  protected readonly params = postFormParams(injectScreen().params);

  constructor() {
    const { title, button } = postFormTexts(this.params);
    showMobileHeader(
      () => ({
        title,
        leftButtons: [closeMobileHeaderButton()],
        rightButtons: [{ ...submitMobileHeaderButton(button, !this.form()?.canSubmit()), event: 'SAVE' }],
        hidesTabBar: true,
      }),
      () => this.form()?.submit(),
    );
  }

  /** The router asks before it leaves the page. */
  uiCanExit(): Promise<boolean> {
    return this.form()?.mayClose() ?? Promise.resolve(true);
  }

  /** Back must not lead to the form again. */
  protected async show(post: OrgPostId): Promise<void> {
    if (this.params.postId && this.history.previous()?.state === newsScreens.detail.phone) return this.historyRoutes.back();
    await this.news.returnToDetail(post);
    this.history.popParent();
  }
}
