import { frameAddress } from '@core/links/safe-address';

/**
 * The address of the player for what somebody types or pastes: the page of a video, a player, a file, or the code that embeds one.
 * Undefined unless it is a web address.
 */
export function playerAddress(text: string): string | undefined {
  const frame = text.includes('<') ? new DOMParser().parseFromString(text, 'text/html').querySelector('iframe') : undefined;
  const link = frame?.src ?? text.trim();
  const address = frameAddress(link);
  if (!address || /^\/(?!\/)/.test(link)) return address && link; // a file of our own server keeps its path
  const { hostname, href } = new URL(address);
  if (!/\.|^localhost$/.test(hostname)) return undefined; // one word, which is no address
  // These sites let other pages show their players, but not their own pages.
  const youtube = /^https?:\/\/(?:(?:www\.|m\.)?youtube\.com\/(?:watch\?(?:.*&)?v=|shorts\/|live\/)|youtu\.be\/)([\w-]+)/.exec(href);
  if (youtube) return `https://www.youtube.com/embed/${youtube[1]}`;
  const vimeo = /^https?:\/\/(?:www\.)?vimeo\.com\/(\d+)(?:\/(\w+))?/.exec(href);
  if (vimeo) return `https://player.vimeo.com/video/${vimeo[1]}${vimeo[2] ? `?h=${vimeo[2]}` : ''}`;
  return href;
}
