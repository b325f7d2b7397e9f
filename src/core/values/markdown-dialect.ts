/** The markup of long texts, which the backend turns into HTML. */
export const markdownDialect = {
  // One character each, before and after a text.
  bold: '*',
  italic: '_',
  underline: '+',
  strikethrough: '~',
  // At the start of a row. `bullet` and `number` are equally long; rows of a numbered list get their numbers when rendered.
  indent: '  ',
  bullet: '- ',
  number: '# ',
  quote: '> ',
  /** A quote that goes on over the following rows. */
  longQuote: '>> ',
  /** What counts as markup within a text. */
  markers: '*_+~#>',
} as const;
