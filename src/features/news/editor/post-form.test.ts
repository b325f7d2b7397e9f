/*
 * Runs the form's view model against a backend played by a function, with fake timers. `open`
 * builds the providers, sets the parameters and lets the loading finish; the tests then patch the
 * form through `save` and compare the requests recorded in `sent`. They cover creation with a
 * refusal, sending just the changed fields, merging with changes made elsewhere, and the language
 * to begin with.
 */
import { TestBed } from '@angular/core/testing';
import { Locale } from '@core/locale/locale.api';
import { OrgPostId } from '@core/ids/org-ids';
import { LoginService } from '@core/session/login.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { AccountService } from '@repositories/account/account.service';
import type { MediaItem } from '@repositories/media/media-list';
import { OrganizationService } from '@repositories/organization/organization.service';
import { postApi, type PostJson } from '@repositories/post/post.api';
import { PostService } from '@repositories/post/post.service';
import { of } from 'rxjs';
import type { PostForm } from './post-fields';
import { type PostFormView, PostFormViewModel } from './post-form.view-model';

const { EN_US, DE_DE, FR_FR } = Locale;
/**
 * Two languages share an address and the third has its own, which lets a test tell replacing the
 * shared one from replacing them all.
 */
const video = { EN_US: '/talk.mp4', DE_DE: '/talk.mp4', FR_FR: '/exposé.mp4' };
const stored: PostJson = {
  ...{ postId: 'rain', mtime: 1, ctime: 1, creator: 'olga', name: 'Rain', newsCount: 0, description: '', pushMessage: true },
  nameSource: { EN_US: 'Rain', DE_DE: 'Regen' },
  descriptionSource: { EN_US: 'Take *two* umbrellas.' },
  video: { kind: 'EMBED', url: '/talk.mp4', urlSource: video },
};

/** `post` is what the backend has now. */
async function open(postId?: string, locales: readonly Locale[] = [EN_US, DE_DE]) {
  // An object and not two variables, so that a test can swap the post or the refusal after `open`
  // has returned and the next request sees it.
  const backend = { post: stored, refusal: undefined as object | undefined };
  const sent: object[] = [];
  // Reads are answered without being recorded, so `sent` holds the remaining calls. A request is
  // recorded before the refusal is considered and therefore counts even if it fails.
  const answer = (call: object, request: object) => {
    if (call === postApi.read) return { success: true, postById: { rain: { success: true, model: backend.post } } };
    sent.push(request);
    return backend.refusal ?? { success: true, post: { ...stored, postId: postId ?? 'new' } };
  };
  TestBed.configureTestingModule({
    providers: [
      provideStoreWith(answer),
      PostFormViewModel,
      { provide: LoginService, useValue: { isLoggedIn: () => true, profileId: () => 'olga' } },
      { provide: AccountService, useValue: { account: of(undefined) } },
      { provide: OrganizationService, useValue: { organizationModel: () => of({ locales, iAmAdmin: true, isNormal: () => true }) } },
    ],
  });
  const viewModel = TestBed.inject(PostFormViewModel);
  const saved = vi.fn();
  let view!: PostFormView;
  viewModel.view.subscribe((it) => (view = it));
  viewModel.saved.subscribe(({ postId }) => saved(postId));
  viewModel.params.set({ orgId: 'expo', postId });
  // Time stands still under fake timers; moving it on lets the requests and the promises behind
  // them settle before a test looks at the form.
  await vi.advanceTimersByTimeAsync(1_000);
  // Patches just the fields it is given and leaves the others, so `save({})` saves the form as it
  // stands.
  const save = async (changes: Partial<PostForm['values']>) => {
    viewModel.form.group.patchValue(changes);
    viewModel.handle({ type: 'SAVE' });
    await vi.advanceTimersByTimeAsync(1_000);
  };
  // `view` is a function because each emission replaces the variable, whereas `content` is read
  // once, when `open` returns, and serves as the starting point for changes.
  return { backend, view: () => view, form: viewModel.form, content: viewModel.form.values, save, sent, saved };
}

// Has to come before `open`, which moves the fake clock forward.
beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const address = { orgId: 'expo', postId: 'rain' };

it('creates a post with what was typed, and says why it could not', async () => {
  const { backend, view, content, save, sent, saved } = await open();
  backend.refusal = { success: false, reason: 'CreatePostReason.FORBIDDEN', message: 'Not now.' };
  const file = { tempFileId: 'temp', name: 'a.jpg' } as MediaItem['file'];
  // The input is deliberately untidy: the title has spaces around it and the video is a short
  // address without a scheme. The request expected below has 'Regen' and the embed address.
  const changes: Partial<PostForm['values']> = {
    title: content.title.withText(DE_DE, ' Regen '),
    video: 'youtu.be/rain',
    gallery: { ...content.gallery, items: [{ kind: 'IMAGE', state: 'ADD', file }] },
    disableComments: true,
  };
  await save(changes);
  expect([view().error, saved.mock.calls]).toEqual(['Post creation failed. Not now.', []]);
  backend.refusal = undefined;
  // The same changes go out again after the refusal is lifted, which shows that a failed attempt
  // neither blocks the next one nor leaves its error behind.
  await save(changes);
  expect([view().error, saved.mock.calls]).toEqual([undefined, [['new']]]);
  // Index 1, since the refused attempt is `sent[0]`. The title was typed in DE_DE, but the video
  // goes under EN_US.
  expect(sent[1]).toEqual({
    ...{ orgId: 'expo', name: { DE_DE: 'Regen' }, description: {}, video: { EN_US: 'https://www.youtube.com/embed/rain' } },
    gallery: [{ action: 'ADD_IMAGE', tempFileId: 'temp', name: 'a.jpg', title: undefined }],
    ...{ isChatEnabled: false, pushMessage: false },
  });
});

// Each row has a name, the change to make and the fields expected besides the address. A changed
// text is sent with all its languages: changing DE_DE to 'Schauer' also sends EN_US 'Rain'. A new
// video replaces the address shared by EN_US and DE_DE and leaves the one of FR_FR.
it.each<[string, (content: PostForm['values']) => Partial<PostForm['values']>, object]>([
  ['one language', ({ title }) => ({ title: title.withText(DE_DE, 'Schauer') }), { name: { EN_US: 'Rain', DE_DE: 'Schauer' } }],
  [
    'a new translation',
    ({ description: it }) => ({ description: it.withText(FR_FR, 'Prenez-en deux.') }),
    {
      description: { EN_US: 'Take *two* umbrellas.', FR_FR: 'Prenez-en deux.' },
    },
  ],
  [
    'the video of several languages',
    () => ({ video: 'https://a.test/' }),
    {
      video: { EN_US: 'https://a.test/', DE_DE: 'https://a.test/', FR_FR: '/exposé.mp4' },
    },
  ],
  ['comments', () => ({ disableComments: true }), { isChatEnabled: false }],
])('sends only what was changed: %s', async (_what, change, changes) => {
  const { content, save, sent } = await open('rain');
  await save(change(content));
  expect(sent).toEqual([{ ...address, ...changes }]);
});

// Saving without changes still counts as a success: no request, but `saved` reports 'rain', so the
// host can move on.
it('sends nothing when nothing was changed', async () => {
  const { save, sent, saved } = await open('rain');
  await save({});
  expect([sent, saved.mock.calls]).toEqual([[], [['rain']]]);
});

it('keeps what others change meanwhile, and shows it in the form', async () => {
  const { backend, form, content, save, sent } = await open('rain');
  // Typed before the others' change arrives, so the title now differs from the stored one in DE_DE
  // alone.
  form.group.patchValue({ title: content.title.withText(DE_DE, 'Schauer') });
  backend.post = { ...stored, mtime: 2, nameSource: { EN_US: 'Heavy rain', DE_DE: 'Regen' }, descriptionSource: { EN_US: 'Take three.' } };
  TestBed.inject(PostService).reload([OrgPostId.make('expo', 'rain')]);
  await vi.advanceTimersByTimeAsync(1_000);
  expect(form.values.description.toJson()).toEqual({ EN_US: 'Take three.' });
  await save({});
  // EN_US comes from the backend and DE_DE from the user. The description is missing from the
  // request because it equals what is stored now, although it differs from what was there at the
  // start.
  expect(sent).toEqual([{ ...address, name: { EN_US: 'Heavy rain', DE_DE: 'Schauer' } }]);
});

// In the second row the post has titles in EN_US and DE_DE and the event offers FR_FR and DE_DE,
// so DE_DE is what remains. The third has no post and no title, and takes the first language of
// the event.
it.each<[string, string | undefined, readonly Locale[], Locale]>([
  ['the user’s language', 'rain', [DE_DE, EN_US], EN_US],
  ['one in which the post is written', 'rain', [FR_FR, DE_DE], DE_DE],
  ['the main one of the event', undefined, [FR_FR, DE_DE], FR_FR],
])('begins with %s', async (_which, postId, locales, locale) => {
  const { view } = await open(postId, locales);
  expect(view().locale).toBe(locale);
});
