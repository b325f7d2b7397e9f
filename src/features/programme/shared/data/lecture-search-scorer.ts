import { searchText } from '@core/values/search-text';
import type { LectureModel } from '@repositories/lecture/lecture.service';
import type { ProgramItem } from '@repositories/program/lecture-program-data.service';
import type { ProgramSearchWord } from './program-lookup.service';

const points = { name: 200, speaker: 100, vendor: 50, format: 50, room: 50, partName: 20, description: 10 };

/** The minimum score. One hit inside a word of a description stays below it, so that "art" does not match every "start". */
const ENOUGH = 5;

/** A text normalised for searching, and the score of a perfect match with it. */
interface WeightedText {
  readonly text: string;
  readonly worth: number;
}

/** Models never change, so their texts are prepared once for all queries. */
const prepared = new WeakMap<object, readonly WeightedText[]>();

/**
 * Scores how well sessions match a query: by their texts, and by the people and exhibitors that the backend found for it. Each word of the
 * query may match another part of the session.
 */
export class LectureSearchScorer {
  constructor(private readonly words: readonly ProgramSearchWord[]) {}

  matches(item: ProgramItem): boolean {
    return this.words.every((word) => this.score(item, word) >= ENOUGH);
  }

  private score({ lecture, format, room }: ProgramItem, { text, speakerIds, orgVendorIds }: ProgramSearchWord): number {
    return (
      (lecture.speakers.some((id) => speakerIds.has(id)) ? points.speaker : 0) +
      (lecture.vendors.some((id) => orgVendorIds.has(id)) ? points.vendor : 0) +
      this.textScore(text, lecture, lectureTexts) +
      (format ? this.textScore(text, format, ({ name }) => [{ text: searchText(name), worth: points.format }]) : 0) +
      (room ? this.textScore(text, room, ({ name }) => [{ text: searchText(name), worth: points.room }]) : 0)
    );
  }

  private textScore<M extends object>(word: string, model: M, prepare: (model: M) => readonly WeightedText[]): number {
    let texts = prepared.get(model);
    if (!texts) prepared.set(model, (texts = prepare(model)));
    return texts.reduce((sum, { text, worth }) => sum + worth * wordScore(text, word), 0);
  }
}

/** From 0 to 1. */
function wordScore(text: string, word: string): number {
  if (text === word) return 1;
  let score = 0;
  for (let at = text.indexOf(word); at >= 0; at = text.indexOf(word, at + 1)) {
    if (!/[\p{Script=Latin}\d]/u.test(text.charAt(at - 1))) return 0.7; // start of a word, or a script without spaces
    score = 0.3;
  }
  return score;
}

function lectureTexts({ name, description, partCollection }: LectureModel): readonly WeightedText[] {
  return [
    { text: searchText(name), worth: points.name },
    { text: searchText(description.searched), worth: points.description },
    ...partCollection.parts.flatMap((part) => [
      { text: searchText(part.name), worth: points.partName },
      { text: searchText(part.description.searched), worth: points.description },
    ]),
  ];
}
