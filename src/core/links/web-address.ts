import type { ValidatorFn } from '@angular/forms';
import { TranslatedText } from '../locale/translated-text.api';
import { frameAddress } from './safe-address';

/** The whole address of the web page that somebody types; undefined if it is none. The path of a file on our own server stays a path. */
export function webAddress(text: string): string | undefined {
  const link = text.trim();
  const address = /\s/.test(link) ? undefined : frameAddress(link); // some browsers take blanks in the name of a server
  if (!address || /^\/(?!\/)/.test(link)) return address && link;
  const { hostname, href } = new URL(address);
  const isName = /\.|^localhost$/.test(hostname) || /^https?:/i.test(link); // a single word is none
  return isName ? href : undefined;
}

/** The address of the player for the page of a video, a player, a file, or the code that embeds one; undefined if it is no web address. */
export function playerAddress(text: string): string | undefined {
  const frame = text.includes('<') ? new DOMParser().parseFromString(text, 'text/html').querySelector('iframe') : undefined;
  const address = webAddress(frame?.src ?? text);
  if (!address) return undefined;
  // These sites let other pages show their players, but not their own pages.
  const youtube = /^https?:\/\/(?:(?:www\.|m\.)?youtube\.com\/(?:watch\?(?:.*&)?v=|shorts\/|live\/)|youtu\.be\/)([\w-]+)/.exec(address);
  if (youtube) return `https://www.youtube.com/embed/${youtube[1]}`;
  const vimeo = /^https?:\/\/(?:www\.)?vimeo\.com\/(\d+)(?:\/(\w+))?/.exec(address);
  if (vimeo) return `https://player.vimeo.com/video/${vimeo[1]}${vimeo[2] ? `?h=${vimeo[2]}` : ''}`;
  return address;
}

/** Where people watch the video of a player outside of its frame; undefined if the player has no web address. */
export function watchAddress(player: string): string | undefined {
  const address = frameAddress(player);
  const youtube = /^https?:\/\/(?:www\.)?youtube(?:-nocookie)?\.com\/embed\/(?!videoseries|live_stream)([\w-]+)/.exec(address ?? '');
  if (!youtube) return address;
  const start = /[?&]start=(\d+)/.exec(address!);
  return `https://www.youtube.com/watch?v=${youtube[1]}${start ? `&t=${start[1]}` : ''}`;
}

/** The same player, which begins at once if its site can do that: the user has already pressed. */
export function startedPlayer(address: string): string {
  if (!/^https:\/\/(www\.youtube\.com\/embed|player\.vimeo\.com\/video)\//.test(address)) return address;
  const player = new URL(address);
  player.searchParams.set('autoplay', '1');
  return player.href;
}

/** For a text, or one in several languages. An empty one is valid. The error names the texts that are wrong. */
export const isWebAddress = validator(webAddress);
/** The same for what `playerAddress` understands. */
export const isPlayerAddress = validator(playerAddress);

function validator(addressOf: (text: string) => string | undefined): ValidatorFn {
  return ({ value }) => {
    const texts: readonly string[] = value instanceof TranslatedText ? Object.values(value.toJson()) : [value ?? ''];
    const wrong = texts.filter((text) => text.trim() && !addressOf(text));
    return wrong.length ? { webAddress: wrong } : null;
  };
}
