/// <reference lib="dom" />
import type { Page } from '@playwright/test';
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

const src = join(import.meta.dirname, '../src');
/** The language menu names each language in that language. */
const languageNames = ['English', 'Deutsch', 'Français', 'Español', 'Português'];
const networks = ['Facebook', 'Instagram', 'LinkedIn', 'Twitter', 'X', 'Xing', 'YouTube'];
/** What the player of streams says in German, too, while it plays. */
const playerTexts = ['Pause'];
/** What the organisers of the sample event call so themselves. */
const labels = ['Exhibitor', 'Products', 'Visitors'];
const names = [...languageNames, ...networks, ...playerTexts, ...labels];

/**
 * Returns a function that lists the English texts of ours on a page in another language: whatever is shown there, stands
 * word for word in the source (with a message id or without), and is not also a text of that language, such as "Agenda".
 */
export function englishTextFinder(locale: string): (page: Page) => Promise<string[]> {
  const catalogue: Record<string, string> = JSON.parse(readFileSync(join(src, `locales/${locale.toLowerCase()}.json`), 'utf8'));
  const translations = Object.values(catalogue).map((text) => text.trim());
  const isTimeZone = (text: string) => /^[A-Z]\w+\/\w+$/.test(text);
  const english = sourceTexts().filter((text) => !translations.includes(text) && !names.includes(text) && !isTimeZone(text));
  return async (page) => (await page.evaluate(shownTexts)).filter((text) => english.includes(text));
}

/** What begins like a sentence between tags, in quotes or after a message id. */
function sourceTexts(): string[] {
  return readdirSync(src, { recursive: true, encoding: 'utf8' })
    .filter((path) => /\.(ts|html)$/.test(path) && !/^debug|\.(test|testing|bench)\.ts$/.test(path))
    .map((path) => readFileSync(join(src, path), 'utf8').replace(/\/\*\*[^]*?\*\/|^\s*\/\/.*/gm, ''))
    .flatMap((code) => code.match(/(?<=>\s*)[A-Z][a-z][^<>]*(?=<)|(?<=(["']))[A-Z][a-z].*?(?=\1)|(?<=@@[\w.-]+:)[^`]+/g) ?? [])
    .map((text) => text.replace(/\s+/g, ' ').trim());
}

/** Runs in the page: its texts except those that are marked as English, the attributes that people read, and the parts of its title. */
function shownTexts(): string[] {
  const texts = [...document.body.querySelectorAll(':not(script, style, mat-icon, [lang=en])')].flatMap((element) => [
    ...[...element.childNodes].filter((node) => node instanceof Text).map((node) => node.data),
    ...['aria-label', 'title', 'placeholder', 'alt'].map((name) => element.getAttribute(name) ?? ''),
  ]);
  return [...new Set([...texts, ...document.title.split(' – ')].map((text) => text.replace(/[ \n]+/g, ' ').trim()))];
}
