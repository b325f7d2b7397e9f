import { inject, Injectable } from '@angular/core';
import { linkErrorText } from '@core/hyperlinks/hyperlink-error';
import { OrgPostId } from '@core/ids/org-ids';
import type { Locale } from '@core/locale/locale.api';
import { LocaleService } from '@core/locale/locale.service';
import { VirtualKeyboardService } from '@core/phone-shell/virtual-keyboard.service';
import type { Mutation } from '@core/store/entity-store';
import { type ActionState, UserAction } from '@core/view-model/user-action';
import { WidgetParams } from '@core/view-model/widget-params';
import { AccountService } from '@repositories/account/account.service';
import { type OrganizationModel, OrganizationService } from '@repositories/organization/organization.service';
import { fullName, personPhoto } from '@repositories/org-profile/person';
import { type PostModel, PostService, type PostSource } from '@repositories/post/post.service';
import { combineLatest, filter, map, type Observable, of, scan, shareReplay, Subject, switchMap, take } from 'rxjs';
import { changedFields, contentOf, newContent, newFields, type PostContent } from './post-content';
import type { PostFormParams } from './post-form-params';

/** What the form begins with. Changes that others make meanwhile do not replace what the user sees. */
interface Start {
  /** Missing while the post is loading. */
  readonly content?: PostContent;
  /** The post was deleted, or the user may not change it. */
  readonly isAbsent?: boolean;
}

export interface PostFormView extends Start, ActionState {
  readonly org: OrganizationModel;
  readonly author: { readonly name: string; readonly photo: string };
  /** The languages in which the post can be written. */
  readonly locales: readonly Locale[];
  /** The one to begin with. */
  readonly locale: Locale;
  readonly isKeyboardOpen: boolean;
}

export interface PostFormEvent {
  readonly type: 'SAVE';
  readonly content: PostContent;
}

@Injectable()
export class PostFormViewModel {
  private readonly posts = inject(PostService);
  private readonly organizations = inject(OrganizationService);
  private readonly userLocale = inject(LocaleService).locale;
  private readonly saving = new UserAction();
  private readonly successes = new Subject<OrgPostId>();

  readonly params = new WidgetParams<PostFormParams>();
  /** As it is now. Undefined for a new post, and while it loads. */
  private readonly post = this.params.changes.pipe(
    switchMap(({ orgId, postId }) => (postId ? this.posts.postSource(OrgPostId.make(orgId, postId), true) : of(undefined))),
    shareReplay({ bufferSize: 1, refCount: true }),
  );
  private readonly start = this.post.pipe(
    map((post) => this.startOf(post)),
    scan((start, next) => (start.content ? start : next)),
    shareReplay({ bufferSize: 1, refCount: true }),
  );

  readonly view: Observable<PostFormView> = combineLatest([
    this.params.select('orgId').pipe(
      switchMap((orgId) => this.organizations.organizationModel(orgId, true)),
      filter((org) => !!org),
    ),
    this.start,
    inject(AccountService).account.pipe(
      map((account) => ({ name: account ? fullName(account.firstName, account.lastName) : '', photo: personPhoto(account ?? {}, true) })),
    ),
    inject(VirtualKeyboardService).isVisible,
    this.saving.state,
  ]).pipe(
    map(([org, start, author, isKeyboardOpen, saving]) => {
      const locales = org.locales.length ? org.locales : [this.userLocale];
      // An existing post opens in a language in which it is written.
      const written = locales.filter((locale) => start.content?.title.has(locale));
      const choices = written.length ? written : locales;
      const locale = choices.find((it) => it === this.userLocale) ?? choices[0]!;
      return { org, ...start, author, locales, locale, isKeyboardOpen, ...saving };
    }),
  );
  /** Emits when the backend has saved the post. */
  readonly saved: Observable<OrgPostId> = this.successes;

  handle({ content }: PostFormEvent): void {
    const { orgId, postId } = this.params.value;
    this.saving.run(() => (postId ? this.update(content) : this.create(content)), {
      done: (saved) => this.successes.next(saved ? saved.model.orgPostId : OrgPostId.make(orgId, postId!)),
      refused: (refusal) => `${postId ? updateFailed : creationFailed}. ${linkErrorText(refusal)}`,
    });
  }

  private create(content: PostContent): Observable<Mutation<PostModel>> {
    const { orgId } = this.params.value;
    return this.posts.create({ orgId, ...newFields(content, this.userLocale), pushMessage: content.pushMessage });
  }

  private update(content: PostContent): Observable<Mutation<PostModel> | undefined> {
    return combineLatest([this.post, this.start]).pipe(
      take(1),
      switchMap(([post, start]) => {
        const changes = changedFields(post!, start.content!, content, this.userLocale);
        return Object.keys(changes).length ? this.posts.update(post!.orgPostId, changes) : of(undefined);
      }),
    );
  }

  private startOf(post?: PostSource): Start {
    const { orgId, postId } = this.params.value;
    if (!postId) return { content: newContent(orgId) };
    if (!post || post.isSpecialNetwork()) return {};
    return post.isNormal() ? { content: contentOf(post, this.userLocale) } : { isAbsent: true };
  }
}

const creationFailed = $localize`:@@news_lib.post_creation_failed.popup_message:Post creation failed`;
const updateFailed = $localize`:@@news_lib.post_update_failed:The post could not be changed`;
