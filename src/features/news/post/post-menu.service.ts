import { inject, Injectable } from '@angular/core';
import { LoginService } from '@core/session/login.service';
import { DeepLinkUrlService } from '@navigation/hyperlinks/deep-link-url.service';
import { NewsLibRouteService } from '@navigation/screens/news-lib-route.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { type PostProjection, PostService } from '@repositories/post/post.service';
import { ActionMenuService } from '@ui-kit/action-sheet/action-menu.service';
import type { ActionSheetAction } from '@ui-kit/action-sheet/action-sheet.component';
import { ClipboardService } from '@ui-kit/clipboard/clipboard.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { filter, firstValueFrom, map } from 'rxjs';

const deletePost = $localize`:@@news_lib.delete_post.submit:Delete post`;

type Action = 'COPY_LINK' | 'EDIT' | 'REPORT' | 'DELETE';

/** What users can do with a post, in lists and on its own screen. */
@Injectable({ providedIn: 'root' })
export class PostMenuService {
  private readonly organizations = inject(OrganizationService);
  private readonly posts = inject(PostService);
  private readonly login = inject(LoginService);
  private readonly menus = inject(ActionMenuService);
  private readonly links = inject(DeepLinkUrlService);
  private readonly clipboard = inject(ClipboardService);
  private readonly news = inject(NewsLibRouteService);
  private readonly dialogs = inject(GenericDialogService);
  private readonly toasts = inject(ToastService);

  /** Opens the menu, on a desktop at a button, and carries out what the user chooses. Resolves to whether the post was deleted. */
  async open(post: PostProjection, button = document.body): Promise<boolean> {
    const org = await firstValueFrom(this.organizations.organizationModel(post.orgPostId.orgId, true).pipe(filter((it) => !!it)));
    const actions = postActions(post, { isLoggedIn: this.login.isLoggedIn(), isOrganiser: org.iAmAdmin });
    const title = $localize`:@@news_lib.post_menu.title:Post menu`;
    // During the press: browsers copy nothing later.
    const done = this.menus.open(button, title, actions).pipe(map((action) => this.act(action, post)));
    return firstValueFrom(done, { defaultValue: false });
  }

  /** Returns whether the post was deleted. */
  private act(action: Action, post: PostProjection): boolean | Promise<boolean> {
    const { orgPostId } = post;
    switch (action) {
      case 'COPY_LINK':
        this.clipboard.copyLink(this.links.post(orgPostId));
        return false;
      case 'EDIT':
        void this.news.gotoEdit(orgPostId);
        return false;
      case 'REPORT':
        void this.news.gotoReport(orgPostId);
        return false;
      case 'DELETE':
        return this.delete(post);
    }
  }

  private async delete({ orgPostId }: PostProjection): Promise<boolean> {
    const dialog = this.dialogs.open({
      title: $localize`:@@news_lib.delete_post.title:Delete this post?`,
      text: $localize`:@@news_lib.delete_post.text:Its photos and comments are deleted as well. Nobody can bring them back.`,
      clickOutsideToClose: true,
      cancelButton: { label: $localize`:@@cancel:Cancel` },
      submitButton: {
        label: deletePost,
        kind: 'danger',
        action: 'DELETED',
        run: () => this.posts.remove(orgPostId),
      },
    });
    const isDeleted = (await firstValueFrom(dialog)) === 'DELETED';
    if (isDeleted) void this.toasts.simple($localize`:@@news_lib.delete_post.done:Post deleted`);
    return isDeleted;
  }
}

/** Organisers change all posts of their event, others only their own. */
export function postActions(
  { iAmCreator }: Pick<PostProjection, 'iAmCreator'>,
  { isLoggedIn, isOrganiser }: { readonly isLoggedIn: boolean; readonly isOrganiser: boolean },
): readonly ActionSheetAction<Action>[] {
  const mayChange = isOrganiser || iAmCreator;
  const actions: readonly (ActionSheetAction<Action> | false)[] = [
    { event: 'COPY_LINK', icon: 'kiv-share', label: $localize`:@@hyperlink-lib.deep-link.copy:Copy link` },
    mayChange && { event: 'EDIT', icon: 'kiv-edit', label: $localize`:@@news_lib.post_menu.edit:Edit post` },
    isLoggedIn && !iAmCreator && { event: 'REPORT', icon: 'kiv-report', label: $localize`:@@news_lib.post_menu.report:Report post` },
    mayChange && { event: 'DELETE', icon: 'kiv-delete', label: deletePost, isDestructive: true },
  ];
  return actions.filter((it) => !!it);
}
