import { Injectable } from '@angular/core';
import { FileName } from './file-name';

/** Proposes a title for an uploaded document. */
@Injectable({ providedIn: 'root' })
export class FileNameRecommenderService {
  /** The spellings of the user's names in file names, in the order in which they are removed from a title. */
  private spellings: readonly string[] = [];

  /** Until this is called, titles keep the user's names. */
  setUserData({ firstName, lastName }: { readonly firstName: string; readonly lastName: string }): void {
    this.spellings = [firstName && lastName && firstName + lastName, firstName, lastName]
      .filter(Boolean)
      .map((name) => [`${name}s`, name])
      .flatMap((forms) => [...forms, ...forms.map((it) => it.toLowerCase()), ...forms.map((it) => it.toUpperCase())]);
  }

  /** "Notes" for Mia Berg's "MiaBergs_notes.txt". */
  getReadableTitle(fileName: string): string {
    return new FileName(this.spellings.reduce((rest, spelling) => rest.replace(spelling, ''), fileName)).readableName;
  }
}
