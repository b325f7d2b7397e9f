/*
 * Loads the post to edit, or prepares an empty one, and saves the form as a creation or as an
 * update of what changed. The parameters decide between the two: `absence` follows them, fills the
 * form on the way and tells whether there is something to edit. `view` joins that with the event,
 * the author, the keyboard and the state of the save. `handle` runs the save, and a success comes
 * out of `saved`, not of `view`.
 */
import { inject, Injectable } from '@angular/core';
import { NewRecord } from '@core/forms/new-record';
import { OrgPostId } from '@core/ids/org-ids';
import type { Locale } from '@core/locale/locale.api';
import { LocaleService } from '@core/locale/locale.service';
import { VirtualKeyboardService } from '@core/phone-shell/virtual-keyboard.service';
import { refusalWords } from '@core/requests/refusal';
import { LoginService } from '@core/session/login.service';
import { type Absence, absenceBefore, absenceOf } from '@core/store/absence';
import type { Mutation } from '@core/store/mutation';
import { type ActionState, isUncertain, UserAction } from '@core/view-model/user-action';
import { WidgetParams } from '@core/view-model/widget-params';
import { AccountService } from '@repositories/account/account.service';
import { type OrganizationModel, OrganizationService } from '@repositories/organization/organization.service';
import { fullName, personPhoto } from '@repositories/org-profile/person';
import { type PostModel, PostService, type PostSource } from '@repositories/post/post.service';
import { combineLatest, filter, map, type Observable, of, scan, Subject, switchMap, tap } from 'rxjs';
import { mayWritePosts } from '../post/may-write-posts';
import { creationOf, newPost, type PostChanges, postFields, PostForm } from './post-fields';
import type { PostFormParams } from './post-form-params';

export interface PostFormView extends ActionState {
  /** Why there is no post to edit. */
  readonly absence?: Absence;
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
}

@Injectable()
export class PostFormViewModel {
  private readonly posts = inject(PostService);
  private readonly organizations = inject(OrganizationService);
  private readonly login = inject(LoginService);
  private readonly userLocale = inject(LocaleService).locale;
  private readonly saving = new UserAction();
  private readonly successes = new Subject<OrgPostId>();

  private readonly post = new NewRecord({
    // `params` is a field declared further down. That works because these functions read it when
    // they are called, not when the record is built.
    create: (fields: PostChanges, progressId) => this.posts.create({ orgId: this.params.value.orgId, ...creationOf(fields) }, progressId),
    // Participants are told of a new post only.
    change: (made, { pushMessage, ...changes }) => (pushMessage ? undefined : this.posts.update(made.orgPostId, changes)),
    remove: (made) => this.posts.remove(made.orgPostId),
  });

  readonly params = new WidgetParams<PostFormParams>();
  readonly form = new PostForm(postFields(this.userLocale));
  /**
   * New parameters drop the previous post through `switchMap`. An existing post passes through
   * `follow` before its absence is worked out; a new one fills the form at once. Either way the
   * form holds the post before `view` computes, which relies on `form.stored`.
   */
  private readonly absence = this.params.changes.pipe(
    switchMap(({ orgId, postId }) => {
      if (postId) return absenceBefore(this.posts.postSource(OrgPostId.make(orgId, postId), true).pipe(tap((post) => this.follow(post))));
      this.form.follow(newPost(orgId));
      return this.mayCreate(orgId);
    }),
  );

  /**
   * Nothing is emitted until all five sources have a value, and an event that is undefined is held
   * back, so `org` is there in each view.
   */
  readonly view: Observable<PostFormView> = combineLatest([
    this.params.select('orgId').pipe(
      switchMap((orgId) => this.organizations.organizationModel(orgId, true)),
      filter((org) => !!org),
    ),
    this.absence,
    inject(AccountService).account.pipe(
      map((account) => ({ name: account ? fullName(account.firstName, account.lastName) : '', photo: personPhoto(account ?? {}, true) })),
    ),
    inject(VirtualKeyboardService).isVisible,
    this.saving.state,
  ]).pipe(
    map(([org, absence, author, isKeyboardOpen, saving]) => {
      // Falls back to the user's language for an event without any, which keeps the list from
      // being empty and makes `choices[0]!` below valid.
      const locales = org.locales.length ? org.locales : [this.userLocale];
      // An existing post opens in a language in which it is written.
      const written = absence ? [] : locales.filter((locale) => this.form.stored.title.has(locale));
      // A title in EN_US and DE_DE with FR_FR and DE_DE on offer leaves DE_DE. A new post has no
      // title in any language, so all of them remain.
      const choices = written.length ? written : locales;
      // The user's own language wins if it is among the choices, else the first one in the event's
      // order.
      const locale = choices.find((it) => it === this.userLocale) ?? choices[0]!;
      return { org, absence, author, locales, locale, isKeyboardOpen, ...saving };
    }),
  );
  /** Emits when the backend has saved the post. */
  readonly saved: Observable<OrgPostId> = this.successes;

  handle(_: PostFormEvent): void {
    const { orgId, postId } = this.params.value;
    const save = () =>
      this.form.save((changes): Observable<Mutation<PostModel> | undefined> => {
        // A new post hands over all fields and not just the changes, since there is nothing stored
        // to compare with.
        if (!postId) return this.post.save(this.form.all());
        // Without changes no request is made, and undefined still completes the save as a success.
        return Object.keys(changes).length ? this.posts.update(OrgPostId.make(orgId, postId), changes) : of(undefined);
      });
    this.saving.run(save, {
      // An undefined result means that nothing was sent; the id is then put together from the
      // parameters.
      done: (saved) => this.successes.next(saved ? saved.model.orgPostId : OrgPostId.make(orgId, postId!)),
      refused: (refusal) => {
        const reason = refusalWords(refusal);
        // A refusal gives, for example, 'Post creation failed. Not now.' If the outcome is
        // uncertain the reason stands alone, as the first sentence would claim a failure that is
        // not known.
        return isUncertain(refusal) ? reason : `${postId ? updateFailed : creationFailed}. ${reason}`;
      },
    });
  }

  /** A form in which somebody writes stays, whatever becomes of the right to. */
  private mayCreate(orgId: string): Observable<Absence | undefined> {
    return this.organizations.organizationModel(orgId, true).pipe(
      map((org) => {
        // Covers an event that is undefined too: the optional call yields undefined, and
        // `absenceOf` names the reason.
        if (!org?.isNormal()) return absenceOf(org);
        return mayWritePosts(org, this.login.isLoggedIn()) ? undefined : 'FORBIDDEN';
      }),
      scan((before: Absence | undefined, now) => before && now),
    );
  }

  private follow(post: PostSource | undefined): void {
    // A post that is undefined or not normal is passed over, so the form keeps the content it
    // followed last.
    if (post?.isNormal()) this.form.follow(post);
  }
}

const creationFailed = $localize`:@@news_lib.post_creation_failed.popup_message:Post creation failed`;
const updateFailed = $localize`:@@news_lib.post_update_failed:The post could not be changed`;
