/*
 * Builds the galleries and portfolios of the sample people in the shape that a full profile has.
 * Entries pair a stored file with a title in two languages, and media turns these pairs into
 * items. Somebody without files goes through the same function with empty lists, so the limits are
 * present there too.
 */
import type { FullProfileJson } from '../../../src/repositories/full-profile/full-profile.api';
import { texts, type Texts } from '../../world/words';
import {
  amarasDeliveries,
  amarasGreeting,
  amarasRules,
  ingridsGreeting,
  samsGreeting,
  samuelsGreeting,
  tobiasDoubts,
} from '../files/files.data';
import { fileJson, type StoredFile } from '../../records/files';
import { profileIdOf } from '../../records/event-access';

/** The recordings and documents that a person shows in every event. The id is that of the profile. */
type PersonalMedia = Pick<FullProfileJson, 'gallery' | 'portfolio'> & { readonly id: string };

type Titled = readonly (readonly [file: StoredFile, titleSource: Texts])[];

/**
 * Takes the account id, such as 'sam', and derives the profile id from it. Without documents the
 * portfolio is empty but still there.
 */
function media(accountId: string, recordings: Titled, documents: Titled = []): PersonalMedia {
  const gallery = recordings.map(([{ id: fileId }, titleSource]) => ({
    galleryItemType: 'AUDIO' as const,
    fileId,
    analyticsId: fileId,
    titleSource,
  }));
  // A document carries a preview made from its file, while a recording above refers to its file by
  // id alone.
  const portfolio = documents.map(([file, titleSource]) => ({
    portfolioItemType: 'DOCUMENT' as const,
    preview: fileJson(file),
    analyticsId: file.id,
    titleSource,
  }));
  // The limits are the same for everybody and are passed on without being compared with the lists.
  return {
    id: profileIdOf(accountId),
    gallery: { config: { maxCount: 6, imageLimit: 6, audioLimit: 3 }, items: gallery },
    portfolio: { config: { maxCount: 3, documentLimit: 3 }, items: portfolio },
  };
}

/** For somebody who shows nothing yet. */
export function noMedia(accountId: string): PersonalMedia {
  return media(accountId, []);
}

/**
 * Order and number matter for person0: people.test.ts expects two recordings with the greeting
 * first, and one document. Documents are the third argument, so person5, who has no recordings,
 * needs the empty list before them.
 */
export const personalMedia: readonly PersonalMedia[] = [
  media(
    'person0',
    [
      [amarasGreeting, texts('Hello from Amara', 'Hallo von Amara')],
      [amarasRules, texts('Three rules for a good kerb', 'Drei Regeln für eine gute Ladezone (Englisch)')],
    ],
    [[amarasDeliveries, texts('Forty deliveries before lunch', 'Vierzig Lieferungen vor dem Mittag (Englisch)')]],
  ),
  media('sam', [[samsGreeting, texts('What I do at night', 'Was ich nachts tue (Englisch)')]]),
  media('person2', [[ingridsGreeting, texts('Good morning from Elmsund', 'Guten Morgen aus Elmsund (Englisch)')]]),
  media('person5', [], [[tobiasDoubts, texts('What I doubt today (in German)', 'Woran ich heute zweifle')]]),
  media('person15', [[samuelsGreeting, texts('Bring a helmet', 'Bringen Sie einen Helm mit (Englisch)')]]),
];
