/*
 * Runs the service against a real audio element whose `play`, `pause` and `load` are mocked, so no
 * sound or download is needed. The address service is faked too, and each start that reaches the
 * element leaves its path in `heard`. Events of the browser are dispatched by hand. The cases at
 * the end need no service: they pass a list and a playback state straight to `audioControls`.
 */
import { TestBed } from '@angular/core/testing';
import { log } from '@core/log/logger';
import { SignedUrlService } from '@repositories/file/signed-url.service';
import type { MediaItem } from '@repositories/media/media-list';
import { audioControls } from './audio-controls';
import { AudioPlayerService, type Playback } from './audio-player.service';

const [hello, rules, bye] = ['hello', 'rules', 'bye'].map((fileId): MediaItem => ({ kind: 'AUDIO', state: 'KEEP', fileId })) as [
  MediaItem,
  MediaItem,
  MediaItem,
];
/**
 * A timer fires after the promise callbacks that are already waiting, so starts that nobody
 * awaited have run to their end by then.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve));

describe('AudioPlayerService', () => {
  let player: AudioPlayerService;
  let element: HTMLAudioElement;
  let playback: Playback;
  let heard: string[];
  const fresh = vi.fn();

  beforeEach(() => {
    heard = [];
    vi.spyOn(log, 'warn').mockReturnValue();
    vi.spyOn(HTMLMediaElement.prototype, 'pause').mockReturnValue();
    vi.spyOn(HTMLMediaElement.prototype, 'load').mockReturnValue();
    vi.spyOn(HTMLMediaElement.prototype, 'play').mockImplementation(async function (this: HTMLMediaElement) {
      heard.push(new URL(this.src).pathname);
    });
    // Returns itself, because the service chains one `connect` after another.
    const node = { connect: () => node };
    vi.stubGlobal(
      'AudioContext',
      vi.fn(function () {
        return { resume: async () => undefined, createMediaElementSource: () => node };
      }),
    );
    vi.stubGlobal('AnalyserNode', vi.fn());
    fresh.mockReset().mockImplementation(async ({ fileId }) => ({ url: `/${fileId}` }));
    TestBed.configureTestingModule({ providers: [{ provide: SignedUrlService, useValue: { fresh } }] });
    player = TestBed.inject(AudioPlayerService);
    player.playback.subscribe((it) => (playback = it));
    // The service has appended its element to the body in its constructor. `afterEach` removes it,
    // or the next test would find this one first.
    element = document.querySelector('audio')!;
  });

  afterEach(() => {
    element.remove();
    vi.restoreAllMocks();
    vi.unstubAllGlobals();
  });

  it('plays only what was asked for last, and nothing after it was stopped', async () => {
    // Each start replaces the one before while the addresses are still being fetched, so only the
    // third reaches the element. Starting the same recording twice shows that starts are told
    // apart by object and not by file id.
    void player.play('ann', hello);
    void player.play('ann', rules);
    void player.play('ann', rules);
    expect(playback).toMatchObject({ status: 'LOADING', audio: rules });
    await settled();
    expect(heard).toEqual(['/rules']);

    void player.play('ann', bye);
    player.stop();
    await settled();
    expect([heard, playback.status]).toEqual([['/rules'], 'STOPPED']);
  });

  it('says why a recording cannot be played, and plays the next one', async () => {
    fresh.mockRejectedValueOnce(new Error('This file no longer exists.'));
    await player.play('ann', hello);
    expect(playback).toMatchObject({ status: 'STOPPED', audio: hello, error: 'This file no longer exists.' });

    await player.play('ann', rules);
    expect(playback.error).toBeUndefined();
    // Counts as a failure because `rules` is still the current recording. No message comes with
    // it, so the general text is expected.
    element.dispatchEvent(new Event('error'));
    expect(playback).toMatchObject({ status: 'STOPPED', audio: rules, error: expect.stringContaining('could not be played') });

    await player.play('ann', bye);
    expect(heard).toEqual(['/rules', '/bye']);
  });
});

// Each case gives only the fields that differ from a stopped player. The copy of `rules` has to be
// found by its content, as it is another object than the one in the list; the file id `other` is
// in no entry, so the player looks stopped to this person.
it.each<[string, Partial<Playback>, object]>([
  ['nothing is heard', {}, { status: 'STOPPED', play: hello }],
  [
    'the first is heard',
    { status: 'PLAYING', audio: hello, position: 3 },
    { current: hello, previous: undefined, next: rules, position: 3 },
  ],
  ['the last is paused', { status: 'PAUSED', audio: bye }, { play: bye, previous: rules, next: undefined }],
  ['the profile was read anew', { status: 'PLAYING', audio: { ...rules } }, { current: rules, previous: hello, next: bye }],
  ['somebody else is heard', { status: 'PLAYING', audio: { ...hello, fileId: 'other' } }, { status: 'STOPPED', play: hello }],
])('offers the right recordings when %s', (_, playback, controls) => {
  const stopped: Playback = { status: 'STOPPED', position: 0, duration: 0 };
  expect(audioControls([hello, rules, bye], { ...stopped, ...playback })).toMatchObject(controls);
});

it('has nothing to play for a person without recordings', () => {
  expect(audioControls([], { status: 'STOPPED', position: 0, duration: 0 }).play).toBeUndefined();
});
