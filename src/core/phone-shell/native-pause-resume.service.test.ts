import { TestBed } from '@angular/core/testing';
import { log } from '../log/logger';
import { NativePauseResumeService } from './native-pause-resume.service';
import { fakePhoneShell } from './phone-shell.testing';

describe('NativePauseResumeService', () => {
  function report(...types: readonly ('pause' | 'resume')[]) {
    const service = TestBed.inject(NativePauseResumeService);
    const events: string[] = [];
    service.event.subscribe((event) => events.push(event));
    for (const type of types) document.dispatchEvent(new Event(type));
    return events;
  }

  beforeEach(() => vi.spyOn(log, 'debug').mockReturnValue());
  afterEach(() => vi.restoreAllMocks());

  it('tells of a pause and the return from it, but not of a second return', () => {
    TestBed.configureTestingModule({ providers: fakePhoneShell().providers });
    expect(report('resume', 'pause', 'resume', 'resume')).toEqual(['PAUSE', 'RESUME']);
  });

  it('goes on behind a video call of the shell', () => {
    TestBed.configureTestingModule({ providers: fakePhoneShell().providers });
    TestBed.inject(NativePauseResumeService).isCallInProgress = true;
    expect(report('pause', 'resume')).toEqual([]);
  });

  it('never pauses in a browser', () => expect(report('pause', 'resume')).toEqual([]));
});
