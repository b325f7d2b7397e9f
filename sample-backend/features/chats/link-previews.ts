/*
 * Finds the first web address in a text and returns a preview for it, without fetching anything.
 * The address is brought into one normal form, which is looked up first in a fixed table of pages
 * and then among the websites of published exhibitors. Text without a usable or known address
 * gives undefined.
 */
import type { BlurbJson } from '../../../src/repositories/chat/chat.api';
import type { Memberships } from './chats.data';

type Preview = Required<Pick<BlurbJson, 'url' | 'domain' | 'title' | 'description' | 'imageUrl'>>;

const photo = (name: string) => `/sample/media/photos/${name}.jpg`;

/** The pages that people write each other about, besides those of exhibitors. None of them exists. */
const pages: Readonly<Record<string, Omit<Preview, 'url' | 'domain'>>> = {
  'https://elmsund.test/kerb-plan': {
    title: 'Who may stop where? The new kerb plan',
    description: '400 loading bays can now be booked by the quarter of an hour. The map shows them all.',
    imageUrl: photo('depot'),
  },
  'https://loading-bay.test/letters/night-market': {
    title: 'The market that opens while you sleep',
    description: 'Desmond Achterberg spent a night at the ramps of Elmsund’s market hall.',
    imageUrl: photo('market'),
  },
  'https://varnholm-port.test/boats': {
    title: 'Boats to the Expo',
    description: 'Every half hour from the old customs quay, with room for bikes.',
    imageUrl: photo('harbour'),
  },
  'https://weserbote.test/stellen/disposition': {
    title: 'Disposition (m/w/d) in Bremen',
    description: 'Du planst 60 Räder und 12 Transporter, und abends sind alle wieder da.',
    imageUrl: photo('bikes'),
  },
  'https://elmsund-tramways.test/freight': {
    title: 'Eight roll cages, ninety seconds',
    description: 'What our first year of parcels by tram has taught us.',
    imageUrl: null,
  },
};

/** The preview of the first page that a text links to, if the sample knows that page. */
export function linkPreview({ exhibitor }: Pick<Memberships, 'exhibitor'>, text: string): Preview | undefined {
  const [found = ''] = /\b(?:https?:\/\/|www\.)[^\s<>"]+/i.exec(text) ?? [];
  const address = found.replace(/^www\./i, 'https://www.').replace(/[.,;:!?)\]'*_~]+$/, '');
  if (!URL.canParse(address)) return undefined;
  const { href, hostname } = new URL(address);
  // URL adds a slash to a bare host, so keys and exhibitor websites must be stored without one to
  // be found.
  const url = href.replace(/\/$/, '');
  const page = pages[url];
  if (page) return { url, domain: hostname, ...page };
  const owner = [...exhibitor.values()].find(({ website, isPublished }) => isPublished && website === url);
  if (!owner) return undefined;
  // Only the English texts are used; a missing one becomes empty.
  const [title = '', description = ''] = [owner.nameSource, owner.subtitleSource].map((it) => it?.['EN_US'] ?? '');
  return { url, domain: hostname, title, description, imageUrl: owner.backgroundImage ?? null };
}
