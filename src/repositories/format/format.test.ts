import { TestBed } from '@angular/core/testing';
import { provideStoreWith } from '@core/store/entity-store.testing';
import type { FormatJson } from './format.api';
import { FormatService } from './format.service';
import { LectureMaxAttendeesMode } from './lecture-create-config';

describe('FormatService', () => {
  const read = (json: Partial<FormatJson>) => {
    TestBed.configureTestingModule({ providers: provideStoreWith() });
    return TestBed.inject(FormatService).put('expo', [{ formatId: 'talk', mtime: 1, ...json }], {})[0]!;
  };

  it('gives lectures a fixed duration and any number of attendees unless the format says otherwise', () => {
    expect(read({ lectureCreateConfig: { duration: 45 } }).lectureCreateConfig).toMatchObject({
      duration: 45,
      isFixedDuration: true,
      timeRanges: [],
      maxAttendees: { mode: LectureMaxAttendeesMode.NO_LIMIT, limitCreatorOptions: [] },
    });
  });

  it('reads the times that a format offers', () => {
    const { timeRanges } = read({ lectureCreateConfig: { timeRanges: [{ start: 0, end: 60_000 }] } }).lectureCreateConfig;
    expect(timeRanges.map(({ end }) => end)).toEqual([new Date(60_000)]);
  });
});
