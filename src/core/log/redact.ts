const secretNames = String.raw`\b(?:otp|code|state|jwt|validate|\w*password(?:Repeat)?|\w*(?:token|secret)|[\w-]*signature)`;

const secrets: readonly (readonly [RegExp, string])[] = [
  // The URLs of the sign-in contain e-mail addresses, some of them encoded. Only the name of the screen is kept.
  [/(\bngx-signin\/[a-z-]+\/[a-z-]+)[/?][^\s"'\\]*/g, '$1…'],
  [/(\/(?:link-auth|ical)\/[^/\s]*\/)[^/?#\s"\\]+/g, '$1…'],
  [new RegExp(String.raw`(${secretNames}=)[^&#\s"'\\]+`, 'gi'), '$1…'],
  // A JSON string ends at the next quote with as many backslashes as its opening quote, so nested JSON is covered too.
  [new RegExp(String.raw`(${secretNames}\\*"\s*:\s*)(?:(\\*)".*?(?<!\\)\2"|[\w.+-]+)`, 'gis'), '$1$2"…$2"'],
  [/\b(Bearer\s+)[^\s"'\\]+/gi, '$1…'],
  // Session tokens, and hyperlink tokens whole or as their bare signature of 43 characters.
  [/(?<![\w-])(?:eyJ[\w-]*\.[\w-]*\.[\w-]*|(?:[\w-]*\.[\w-]*\.)?[\w-]{43}(?![\w-]))/g, '…'],
];

/** Removes secrets from a text before it is logged: the log is sent with every error and bug report. */
export function redact(text: string): string {
  return secrets.reduce((rest, [secret, replacement]) => rest.replace(secret, replacement), text);
}
