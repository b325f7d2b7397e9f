import { Injectable } from '@angular/core';
import { log } from '../log/logger';
import { LectureLanguage } from './lecture-language.api';

@Injectable({ providedIn: 'root' })
export class LectureLanguageLabelService {
  readonly labelMap: Readonly<Record<LectureLanguage, string>> = {
    [LectureLanguage.RUS]: $localize`:@@language.rus:Russian`,
    [LectureLanguage.DEU]: $localize`:@@language.deu:German`,
    [LectureLanguage.FRA]: $localize`:@@language.fra:French`,
    [LectureLanguage.ENG]: $localize`:@@language.eng:English`,
    [LectureLanguage.TUR]: $localize`:@@language.tur:Turkish`,
    [LectureLanguage.ITA]: $localize`:@@language.ita:Italian`,
    [LectureLanguage.SPA]: $localize`:@@language.spa:Spanish`,
    [LectureLanguage.UKR]: $localize`:@@language.ukr:Ukrainian`,
    [LectureLanguage.POL]: $localize`:@@language.pol:Polish`,
    [LectureLanguage.NLD]: $localize`:@@language.nld:Dutch`,
    [LectureLanguage.OTHER]: $localize`:@@language.other:Other`,
  };

  single(language: LectureLanguage): string {
    const label: string | undefined = this.labelMap[language];
    if (label === undefined) log.error('invalid:', language);
    return label ?? '';
  }

  /** By label, with OTHER last. */
  sorted(): LectureLanguage[] {
    const named = LectureLanguage.values.filter((language) => language !== LectureLanguage.OTHER);
    return [...named.sort((a, b) => this.single(a).localeCompare(this.single(b))), LectureLanguage.OTHER];
  }

  /** The labels in one line, with the organiser's own name of the other language. */
  label(languages: readonly LectureLanguage[], other: string): string {
    return languages.map((language) => (language === LectureLanguage.OTHER ? other : this.single(language))).join(', ');
  }
}
