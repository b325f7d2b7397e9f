import type { TranslatedTextJson } from '../../../src/core/locale/translated-text.api';
import type { SubMarksJson } from '../../../src/repositories/organization/tag-select/tag-select.api';
import { texts } from '../../world/words';

/** What exhibitors show, in the event's catalogues. */
export interface Product {
  readonly id: string;
  readonly orgId: string;
  readonly catalogId: string;
  readonly productId: string;
  readonly mtime: number;
  readonly ctime: number;
  readonly isPublished: boolean;
  readonly nameSource: TranslatedTextJson;
  readonly subtitleSource: TranslatedTextJson;
  readonly marks: readonly string[];
  readonly subMarks: readonly SubMarksJson[];
  readonly vendors: readonly string[];
}

const catalogue = [
  {
    mark: 'vehicles',
    drive: 'electric',
    name: texts('Cargo bike with a cold box', 'Lastenrad mit Kühlbox'),
    subtitle: texts('Keeps fish at two degrees uphill', 'Hält Fisch auch bergauf bei zwei Grad'),
  },
  {
    mark: 'vehicles',
    drive: 'electric',
    name: texts('Quiet tail lift', 'Leise Ladebordwand'),
    subtitle: texts('For deliveries before six', 'Für Lieferungen vor sechs'),
  },
  {
    mark: 'vehicles',
    drive: 'manual',
    name: texts('Folding hand truck', 'Klappbare Sackkarre'),
    subtitle: texts('Two hundred kilos, three stairs', 'Zweihundert Kilo, drei Stufen'),
  },
  {
    mark: 'vehicles',
    drive: 'electric',
    name: texts('River barge for parcels', 'Paketkahn'),
    subtitle: texts('Shallow enough for canals', 'Flach genug für Kanäle'),
  },
  {
    mark: 'storage',
    drive: 'manual',
    name: texts('Shared parcel locker', 'Gemeinsamer Paketschrank'),
    subtitle: texts('One door for every carrier', 'Eine Tür für alle Dienste'),
  },
  {
    mark: 'storage',
    drive: 'electric',
    name: texts('Night depot on wheels', 'Nachtlager auf Rädern'),
    subtitle: texts('Parked by day, open by night', 'Tags geparkt, nachts geöffnet'),
  },
  {
    mark: 'storage',
    drive: 'manual',
    name: texts('Reusable crate', 'Mehrwegkiste'),
    subtitle: texts('Comes back four hundred times', 'Kommt vierhundertmal zurück'),
  },
  {
    mark: 'software',
    name: texts('Kerb planner', 'Ladezonenplaner'),
    subtitle: texts('Shows who may stop where', 'Zeigt, wer wo halten darf'),
  },
  {
    mark: 'software',
    name: texts('Shift board', 'Schichttafel'),
    subtitle: texts('Plans that people keep', 'Pläne, die eingehalten werden'),
  },
  {
    mark: 'software',
    name: texts('Snow route map', 'Winterroutenkarte'),
    subtitle: texts('Finds the cleared streets', 'Findet die geräumten Straßen'),
  },
];

export const products: readonly Product[] = catalogue.map(({ mark, drive, name, subtitle }, i) => ({
  id: `product${i}`,
  orgId: 'expo',
  catalogId: 'innovations',
  productId: `product${i}`,
  mtime: 0,
  ctime: i,
  isPublished: i !== 9,
  nameSource: name,
  subtitleSource: subtitle,
  marks: [mark],
  subMarks: drive ? [{ catalogId: 'innovations', subMarkConfigId: 'drive', subMarks: [drive] }] : [],
  vendors: [`exhibitor${i % 4}`],
}));
