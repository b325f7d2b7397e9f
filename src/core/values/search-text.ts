/** A text as searches compare it: "Zoë Straße" is found by "zoe strasse", and sorts beside "Zoe". */
export function searchText(text: string): string {
  return text.normalize('NFKD').replace(/\p{M}/gu, '').toLowerCase().replaceAll('ß', 'ss').trim();
}
