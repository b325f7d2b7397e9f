/** The markup of long texts, which the backend turns into HTML. */
export const markdownDialect = {
  // One character each, before and after a text.
  bold: '*',
  italic: '_',
  underline: '+',
  strikethrough: '~',
  // At the start of a row. The two lists are of equal length; rows of a numbered list are counted when they are shown.
  indent: '  ',
  bullet: '- ',
  number: '# ',
  quote: '> ',
  /** A quote that goes on over the following rows. */
  longQuote: '>> ',
  /** What counts as markup within a text. */
  markers: '*_+~#>',
} as const;
