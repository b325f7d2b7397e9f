import { TestBed } from '@angular/core/testing';
import { lastValueFrom } from 'rxjs';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { filofaxApi, type FilofaxJson } from './filofax.api';
import { FilofaxService } from './filofax.service';

const filofax: FilofaxJson = {
  organizations: ['expo', 'summit'],
  agencies: [],
  groups: ['g'],
  events: [],
  pinnedOrganizations: ['expo'],
  pinnedAgencies: [],
};

describe('FilofaxService', () => {
  const start = (changed: object) => {
    TestBed.configureTestingModule({
      providers: provideStoreWith(({ url }) => (url === filofaxApi.read.url ? { success: true, ...filofax } : changed)),
    });
    return TestBed.inject(FilofaxService);
  };

  it('tells what has changed, and only who needs it', async () => {
    const service = start({ success: true, ...filofax, pinnedOrganizations: [] });
    const [lists, pins]: unknown[][] = [[], []];
    service.organizations.subscribe(({ array, status }) => lists!.push([status, ...array]));
    service.pinnedOrgIdSet.subscribe((it) => pins!.push(it.toArray()));
    expect(await lastValueFrom(service.update({ organizations: { remove: ['expo'] } }))).toMatchObject({ status: 'SUCCESS' });
    expect(lists).toEqual([['INITIAL'], ['COMPLETE', 'expo', 'summit']]);
    expect(pins).toEqual([['expo'], []]);
  });

  it('keeps the pins when the backend refuses the change', async () => {
    const service = start({ success: false, reason: 'UpdateFilofaxReason.FORBIDDEN' });
    const pins: unknown[] = [];
    service.pinnedOrgIdSet.subscribe((it) => pins.push(it.toArray()));
    expect(await lastValueFrom(service.update({ organizations: { remove: ['expo'] } }))).toMatchObject({ status: 'ERROR' });
    expect(pins.at(-1)).toEqual(['expo']);
  });
});
