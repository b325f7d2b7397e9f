/** Normalises a text for searching and sorting: "Zoë Straße" is found by "zoe strasse", and sorts beside "Zoe". */
export function searchText(text: string): string {
  return text.normalize('NFKD').replace(/\p{M}/gu, '').toLowerCase().replaceAll('ß', 'ss').trim();
}

/** The letter under which an address book files a name: "Z" for "zoë", "#" for what begins with no letter. */
export function filingLetter(name: string): string {
  const [first = ''] = searchText(name);
  return /\p{L}/u.test(first) ? first.toUpperCase() : '#';
}

/** The words of a query, as searches compare them. */
export function searchWords(query: string): readonly string[] {
  return searchText(query).split(/\s+/).filter(Boolean);
}

export interface TextRun {
  readonly text: string;
  readonly isMatch: boolean;
}

/** The original text, split where the matches of the query's words begin and end. */
export function matchRuns(text: string, words: readonly string[]): readonly TextRun[] {
  if (!words.length) return [{ text, isMatch: false }];
  // One letter can normalise to several ("ß"), and can consist of several code points (with a combining accent).
  const letters = (text.match(/\P{M}\p{M}*/gu) ?? []).map((letter) => ({ letter, compared: searchText(letter) || ' ' }));
  const compared = letters.map((it) => it.compared).join('');
  const isFound = new Array<boolean>(compared.length).fill(false);
  for (const word of words.flatMap(searchWords))
    for (let at = compared.indexOf(word); at >= 0; at = compared.indexOf(word, at + 1)) isFound.fill(true, at, at + word.length);

  const runs: { text: string; isMatch: boolean }[] = [];
  let at = 0;
  for (const { letter, compared } of letters) {
    const isMatch = isFound.slice(at, (at += compared.length)).includes(true);
    const last = runs.at(-1);
    if (last?.isMatch === isMatch) last.text += letter;
    else runs.push({ text: letter, isMatch });
  }
  return runs;
}
