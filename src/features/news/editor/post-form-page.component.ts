/*
 * Puts the post form on a phone screen of its own and connects it to the header. The route's
 * parameters are read once, at creation, and give both the form's input and the header texts. The
 * header looks into the form through a view query: its button follows the form's `canSubmit`, and
 * pressing it calls the form's `submit`. When the form reports a saved post, the history is
 * finished and the way leads on to that post's detail.
 */
import { ChangeDetectionStrategy, Component, inject, viewChild } from '@angular/core';
import type { OrgPostId } from '@core/ids/org-ids';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { closeMobileHeaderButton, submitMobileHeaderButton } from '@navigation/mobile/mobile-header-button';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { injectScreen } from '@navigation/screens/inject-screen';
import { NewsLibRouteService } from '@navigation/screens/news-lib-route.service';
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
  private readonly history = inject(HistoryRouteService);
  private readonly form = viewChild(PostFormComponent);
  protected readonly params = postFormParams(injectScreen().params);

  constructor() {
    const { title, button } = postFormTexts(this.params);
    // Both callbacks read the form when they run, because the view query finds nothing while the
    // constructor runs. Until then `canSubmit()` yields undefined, so the button's second argument
    // is true.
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

  protected show(post: OrgPostId): void {
    void this.history.finish(() => this.news.gotoDetail(post));
  }
}
