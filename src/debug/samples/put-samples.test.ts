/*
 * Runs the samples against a fake backend and fake timers, to see that both kinds of record show
 * side by side. The samples are put in first; then posts are listed and a sample post is reloaded,
 * and at last four meetings are read by id. What reaches the backend besides the post list is
 * collected in asked, which shows at the end that no sample was requested.
 */
import { Injector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { OrgPostId } from '@core/ids/org-ids';
import { LoginService } from '@core/session/login.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { EventService } from '@repositories/event/event.service';
import { postApi, type PostJson } from '@repositories/post/post.api';
import { PostService } from '@repositories/post/post.service';
import { putSamples } from './put-samples';

it('puts samples among the records of the backend, where they stay when that lists its own, and some that cannot be read', () => {
  vi.useFakeTimers();
  const own: PostJson = { postId: 'own', mtime: 1, ctime: 1, creator: 'anna', newsCount: 0, name: 'Welcome' };
  const asked: unknown[] = [];
  // Tells requests apart by URL: the post list gets one post, and anything else is answered as a
  // request for meetings that knows only "real".
  const backend = ({ url }: { readonly url: string }, request: object) => {
    if (url === postApi.list.url) return { success: true, posts: [own], more: false };
    // Flattens the values of the request, so a list of ids and a single flag end up side by side,
    // as in ['real', false].
    asked.push(...Object.values(request).flat());
    return {
      success: true,
      eventById: { real: { success: true, model: { eventId: 'real', mtime: 1, eventType: 'GENERIC', name: 'Real' } } },
    };
  };
  TestBed.configureTestingModule({
    providers: [
      provideStoreWith(backend),
      { provide: LoginService, useValue: { accountId: () => 'anna', profileId: () => 'annaPrf', isLoggedIn: () => true } },
    ],
  });
  putSamples(TestBed.inject(Injector), 'expo');

  // Replaced at each emission, so it holds the latest list.
  let names: readonly string[] = [];
  TestBed.inject(PostService)
    .list('expo', true)
    .subscribe(({ array }) => (names = array.map(({ name }) => name)));
  vi.runAllTimers();
  expect(names).toEqual(['Two empty depots', 'Welcome']);
  // The backend doesn't know this post, yet the names have to be the same afterwards.
  TestBed.inject(PostService).reload([OrgPostId.make('expo', 'debugPost')]);
  vi.runAllTimers();
  expect(names).toEqual(['Two empty depots', 'Welcome']);

  const states: unknown[] = [];
  // splice replaces the four earlier results, so only the latest emission is compared. A model
  // that hasn't arrived stays undefined instead of throwing.
  TestBed.inject(EventService)
    .eventModelArray(['real', 'debugPollEvent', 'eventAgeNoPermission', 'eventAgeNoNetwork'], true)
    .subscribe((events) => states.splice(0, 4, ...events.map((it) => it && [it.name, it.isSpecialPermission(), it.isSpecialNetwork()])));
  vi.advanceTimersByTime(1000); // not all: what cannot be read is asked for again and again
  expect(states).toEqual([
    ['Real', false, false],
    ['Two empty depots', false, false],
    ['', true, false],
    ['', false, true],
  ]);
  // One request for the one real meeting. The unreadable samples aren't asked for either, at least
  // within the second that has passed.
  expect(asked).toEqual(['real', false]);
  vi.useRealTimers();
});
