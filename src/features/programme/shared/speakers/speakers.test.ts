/*
 * Checks the order of speakers and the rotation of their pictures. Both groups of cases draw on
 * the same five-person session, whose items come from the real sorting function, so the rotation
 * cases also depend on the alphabetic order being right.
 */
import { MediaMatcher } from '@angular/cdk/layout';
import { TestBed } from '@angular/core/testing';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { SpeakerSortOrder } from '@repositories/organization/lecture-config';
import { programItemOf } from '../card/program-item.testing';
import { sortSpeakerItems } from './speaker-items';
import { SpeakerListComponent } from './speaker-list.component';

/**
 * The id `gone` has no profile, and the list of profiles ends with undefined; both must disappear
 * without disturbing the order of the other four.
 */
function speakersIn(order: SpeakerSortOrder) {
  const { lecture } = programItemOf({ lecture: { speakers: ['Moss', 'Zorn', 'gone', 'Kaya', 'Abel'], moderators: ['Moss', 'Kaya'] } }).item;
  const people = ['Abel', 'Kaya', 'Moss', 'Zorn'].map((it) => ({ profileId: it, mtime: 1, lastName: it, photo: `${it}.png` }));
  return sortSpeakerItems(order, lecture, [...TestBed.inject(OrgProfileService).put('expo', people, {}), undefined]);
}

describe('The speakers of a session', () => {
  afterEach(() => vi.useRealTimers());

  // Moss and Kaya moderate and therefore come last in both orders, although Moss is first in the
  // session.
  it.each([
    [SpeakerSortOrder.MANUAL, ['Zorn', 'Abel', 'Moss', 'Kaya']],
    [SpeakerSortOrder.ALPHABETIC, ['Abel', 'Zorn', 'Kaya', 'Moss']],
  ])('stand before its moderators in %s', (order, names) => {
    expect(speakersIn(order).map(({ name }) => name)).toEqual(names);
  });

  it.each([
    { interval: 1200, reducesMotion: false, shown: ['Abel.png', 'Zorn.png', 'Abel.png'] },
    { interval: 1200, reducesMotion: true, shown: ['Abel.png', 'Abel.png', 'Abel.png'] },
    { interval: 0, reducesMotion: false, shown: ['Abel.png', 'Abel.png', 'Abel.png'] },
  ])('take turns every $interval ms, unless motion is reduced ($reducesMotion)', ({ interval, reducesMotion, shown }) => {
    // Must come before the component is created, so that its interval runs on the fake clock.
    vi.useFakeTimers();
    // Has to precede `speakersIn`, which injects a service; after that the test module accepts no
    // more providers.
    TestBed.configureTestingModule({
      providers: [{ provide: MediaMatcher, useValue: { matchMedia: () => ({ matches: reducesMotion }) } }],
    });
    // Leaves Abel and Zorn, so the third picture of the first case proves that the rotation wraps.
    const speakers = speakersIn(SpeakerSortOrder.ALPHABETIC).slice(0, 2);
    const list = TestBed.createComponent(SpeakerListComponent);
    list.componentRef.setInput('speakers', speakers);
    list.componentRef.setInput('rotationInterval', interval);
    // The first `detectChanges` starts the timer, and each later one renders the turn made by the
    // 1200 ms before it.
    for (const photo of shown) {
      list.detectChanges();
      expect(list.nativeElement.querySelector('img').getAttribute('src')).toBe(photo);
      vi.advanceTimersByTime(1200);
    }
  });
});
