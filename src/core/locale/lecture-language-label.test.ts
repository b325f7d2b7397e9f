import { TestBed } from '@angular/core/testing';
import { LectureLanguage } from './lecture-language.api';
import { LectureLanguageLabelService } from './lecture-language-label.service';

describe('LectureLanguageLabelService', () => {
  const { ENG, ITA, OTHER } = LectureLanguage;

  it('sorts by label with the other language last', () => {
    const sorted = TestBed.inject(LectureLanguageLabelService).sorted();
    expect(sorted.map(LectureLanguage.getName, LectureLanguage).join()).toBe('NLD,ENG,FRA,DEU,ITA,POL,RUS,SPA,TUR,UKR,OTHER');
  });

  it("joins labels with the organiser's name of the other language", () => {
    expect(TestBed.inject(LectureLanguageLabelService).label([ITA, OTHER, ENG], 'Latin')).toBe('Italian, Latin, English');
  });
});
