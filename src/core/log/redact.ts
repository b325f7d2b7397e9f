const secretNames = String.raw`\b(?:otp|code|state|jwt|\w*password(?:Repeat)?|\w*token)`;

const secrets: readonly (readonly [RegExp, string])[] = [
  [/(\/link-auth\/[^/\s]+\/)[^/?#\s"\\]+/g, '$1…'],
  [new RegExp(String.raw`(${secretNames}=)[^&#\s"'\\]+`, 'gi'), '$1…'],
  // A text in JSON ends at the quote that is escaped as often as its first one, so JSON inside of JSON is covered too.
  [new RegExp(String.raw`(${secretNames}\\*"\s*:\s*)(?:(\\*)".*?(?<!\\)\2"|[\w.+-]+)`, 'gis'), '$1$2"…$2"'],
  [/\b(Bearer\s+)[^\s"'\\]+/gi, '$1…'],
  // Session tokens, and hyperlink tokens whole or as their bare signature of 43 characters.
  [/(?<![\w-])(?:eyJ[\w-]*\.[\w-]*\.[\w-]*|(?:[\w-]*\.[\w-]*\.)?[\w-]{43}(?![\w-]))/g, '…'],
];

/** Takes the secrets out of a text that goes to the log, which travels with every error and bug report. */
export function redact(text: string): string {
  return secrets.reduce((rest, [secret, replacement]) => rest.replace(secret, replacement), text);
}
