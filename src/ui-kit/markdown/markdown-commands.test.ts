/*
 * Checks the editing commands on short texts in which brackets or a bar mark the selection.
 * parse() turns such a text into a selection, a command changes it, and show() writes the result
 * in the same notation, so one string covers both the text and the selection.
 */
import { continueList, format, listAt, Markdown, type TextareaSelection } from './markdown-commands';

const { BOLD, ITALIC, LIST_UNORDERED, LIST_ORDERED, BLOCKQUOTE_MULTI, BLOCKQUOTE_SINGLE, INDENT_INCREASE, INDENT_DECREASE } = Markdown;

/** "a [b] c" has "b" selected, "a | c" has a caret. */
function parse(text: string): TextareaSelection {
  // Finds whichever comes first, the opening bracket or the bar; a text needs one of them, or the
  // start would be -1.
  const selectionStart = text.search(/[[|]/);
  const inputText = text.replace(/[[\]|]/g, '');
  // One less, because the opening bracket in front is taken out as well: in "a [b] c" the closing
  // one is at 4, and the selection ends at 3.
  return { inputText, selectionStart, selectionEnd: text.includes(']') ? text.indexOf(']') - 1 : selectionStart };
}
/**
 * An empty selection shows as a bar. Brackets that belong to the text, as in links, would be
 * ambiguous here.
 */
function show({ inputText, selectionStart, selectionEnd }: TextareaSelection): string {
  const selected = inputText.slice(selectionStart, selectionEnd);
  return inputText.slice(0, selectionStart) + (selected ? `[${selected}]` : '|') + inputText.slice(selectionEnd);
}

describe('markdown commands', () => {
  // Markers go around each run of plain text, not across other markup: "one _two_ three" becomes
  // three bold runs with the "_" between them. A caret at the end of bold text only moves behind
  // the closing marker.
  it.each([
    ['a word', BOLD, 'one [two] three', 'one *[two]* three'],
    ['a caret', BOLD, 'o|k', 'o*[bold text]*k'],
    ['a caret between markers', BOLD, 'o*|*k', 'o|k'],
    ['a caret at the end of bold text, which it leaves', BOLD, 'a *b|* c', 'a *b*| c'],
    ['a caret at the end of text that is also italic', BOLD, '*_b|_*', '*_b_*|'],
    ['a caret in front of bold text', BOLD, '*a* |*b*', '*a* *[bold text]**b*'],
    ['markup inside', BOLD, '[one _two_ three]', '*[one *_*two*_* three]*'],
    ['markers only', BOLD, 'a [__] b', 'a _|_ b'],
    ['one marker only', BOLD, 'a [_] b', 'a _| b'],
    ['a marker selected along with its text', ITALIC, 'a [_b_] c', 'a [b] c'],
    ['a text that is also italic', BOLD, 'a *_[b]_* c', 'a _[b]_ c'],
    ['the items of a list', BOLD, '[- one\n  - two]', '- *[one*\n  - *two]*'],
  ])('formats %s', (_, kind, before, after) => {
    expect(show(format(parse(before), kind))).toBe(after);
  });

  it.each(['one [two] three', '[one _two_ three]', '[- one\n  - two\n\nthree]', 'a [b+c++d] e'])(
    'takes a format off again as it was put on: %j',
    (text) => {
      // The second call works on the selection that the first one leaves. Only the text is
      // compared, since the selection can become narrower: it no longer includes the "- " of a
      // first item.
      for (const kind of [BOLD, ITALIC, Markdown.UNDERLINE, Markdown.STRIKETHROUGH])
        expect(format(format(parse(text), kind), kind).inputText).toBe(parse(text).inputText);
    },
  );

  // A partly selected row is changed whole. For the caret in front of "- one", the shorter row
  // would put it at 0 + 3 - 5 = -2, so it is held at the row's start.
  it.each([
    ['rows in part', LIST_UNORDERED, 'o[ne\nt]wo\nthree', '[- one\n- two]\nthree'],
    ['the row after a line feed', LIST_UNORDERED, '[a\n]b', '[- a\n- b]'],
    ['the other kind of list', LIST_UNORDERED, 'x\n  # on|e', 'x\n  - on|e'],
    ['an indented item', LIST_ORDERED, '  # on|e', '  on|e'],
    ['a row with the caret in front of its prefix', LIST_UNORDERED, 'x\n|- one', 'x\n|one'],
    ['rows for a long quote', BLOCKQUOTE_MULTI, '[  one\n> two]', '[>> one\ntwo]'],
    ['a long quote', BLOCKQUOTE_MULTI, '[>> one\ntwo]', '[one\ntwo]'],
    ['rows of different quotes', BLOCKQUOTE_SINGLE, '[>> one\n> two\n  three]', '[> one\ntwo\n> three]'],
    ['a quote to indent', INDENT_INCREASE, '> on|e', '>   on|e'],
    ['an indented quote', INDENT_DECREASE, '>>   on|e', '>> on|e'],
    ['a row without indentation', INDENT_DECREASE, 'on|e', 'on|e'],
    ['the first character of an indented row', INDENT_DECREASE, 'x\n |  one', 'x\n| one'],
  ])('changes %s', (_, kind, before, after) => {
    expect(show(format(parse(before), kind))).toBe(after);
  });

  // What remains to be typed is selected: the title if there was no label, the address if there
  // was one. For a phone number it is the digits, as the "+" belongs to the scheme.
  it.each([
    [Markdown.EXTERNAL_LINK, 'see |', 'see [link title](https://www.example.com)', 'link title'],
    [Markdown.EXTERNAL_LINK, 'see [us]', 'see [us](https://www.example.com)', 'https://www.example.com'],
    [Markdown.MAIL_LINK, '|', '[Maria Brandt](mailto:maria.brandt@example.com)', 'Maria Brandt'],
    [Markdown.PHONE_LINK, '|', '[+49 30 23125 000](tel:+493023125000)', '493023125000'],
  ])('inserts a link: %s at %j', (kind, before, after, selected) => {
    // Compared without show(), because the link has brackets of its own.
    const { inputText, selectionStart, selectionEnd } = format(parse(before), kind);
    expect(inputText).toBe(after);
    expect(inputText.slice(selectionStart, selectionEnd)).toBe(selected);
  });

  // A new item repeats the indentation and prefix of its row. In front of the prefix, Enter is
  // left alone: caret 0 lies before the end of "- " at 2.
  it.each([
    ['begins the next item', '  - one|', '  - one\n  - |'],
    ['divides an item', '# on|e\n# two', '# on\n# |e\n# two'],
    ['ends the list in an empty item', '- one\n  - |\nx', '- one\n|\nx'],
    ['is nothing special elsewhere', '- one\ntwo|', undefined],
    ['is nothing special in front of an item', '|- one', undefined],
  ])('Enter %s', (_, before, after) => {
    const changed = continueList(parse(before));
    // Lets undefined through, which means that Enter needs no special handling.
    expect(changed && show(changed)).toBe(after);
  });

  // Only the row in which the selection starts counts, so an ordered item below an unordered one
  // is ordered.
  it.each([
    ['- a\n  # b|', LIST_ORDERED],
    ['- a|\n# b', LIST_UNORDERED],
    ['- a\n|b', Markdown.NONE],
  ])('knows the list at %j', (text, kind) => {
    expect(listAt(parse(text))).toBe(kind);
  });
});
