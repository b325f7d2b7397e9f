import { OrgMapFeatureId, OrgMapLayerId } from '@core/ids/org-ids';
import { describe, expect, it } from 'vitest';
import { MapAvailability } from '../organization/organization-model';
import { hallAndBoothLabel } from './hall-and-booth-label';

const [orgMapLayerId, orgMapFeatureId] = [OrgMapLayerId.make('expo', 'hall1'), OrgMapFeatureId.make('expo', 'booth-A10')];
const placed = (count: number) => ({
  ...{ mapLayerId: 'hall1', mapFeatureId: 'booth-A10', layerName: 'Hall 1', featureName: 'A10', count },
  ...{ orgMapLayerId, orgMapFeatureId },
});
const withMap = { availability: MapAvailability.ENABLED } as never;
const withoutMap = { availability: MapAvailability.DISABLED } as never;

describe('the label for hall and booth', () => {
  it.each([
    ['what the exhibitor has typed', { hall: 'Hall 2', booth: 'C4' }, withoutMap, 'Hall 2, C4'],
    ['a booth without a hall', { hall: '', booth: 'C4' }, withoutMap, 'C4'],
    ['nothing without either', { hall: ' ', booth: '' }, withoutMap, undefined],
    ['nothing where the map decides and has no place for it', { hall: 'Hall 2', booth: 'C4' }, withMap, undefined],
    ['the place on the map', { hall: 'Hall 2', booth: 'C4', mapRef: placed(1) }, withMap, 'Hall 1, A10'],
    ['how many more places there are', { hall: '', booth: '', mapRef: placed(3) }, withMap, 'Hall 1, A10 + 2 more'],
  ])('is %s', (_, vendor, mapConfig, label) => {
    expect(hallAndBoothLabel({ mapRef: undefined, ...vendor }, { mapConfig })?.label).toBe(label);
  });

  it('leads to the map only when the event has one', () => {
    const exhibitor = { hall: 'Hall 2', booth: 'C4', mapRef: placed(1) };
    expect(hallAndBoothLabel(exhibitor, { mapConfig: withMap })?.mapRef).toEqual({ orgMapLayerId, orgMapFeatureId });
    expect(hallAndBoothLabel(exhibitor, { mapConfig: withoutMap })?.mapRef).toBeUndefined();
  });
});
