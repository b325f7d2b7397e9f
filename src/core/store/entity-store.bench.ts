/* eslint-disable no-console -- it prints figures */
import { Injectable } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { NEVER, of, skip } from 'rxjs';
import { PersistentCacheService } from '../cache/persistent-cache.service';
import { OrgProfileId } from '../ids/org-ids';
import { HttpApiCallService } from '../requests/http-api-call.service';
import { OnlineFacade } from '../requests/online.facade';
import { entityApi } from './entity.api';
import { entityService } from './entity-service';

interface PersonJson {
  readonly profileId: string;
  readonly mtime: number;
  readonly name: string;
  readonly company: string;
}

@Injectable({ providedIn: 'root' })
class PersonService extends entityService({
  name: 'person',
  id: OrgProfileId,
  api: entityApi<PersonJson, { readonly name: string }>()({
    path: '/person',
    reason: 'Person',
    id: 'profileId',
    byId: 'personById',
    one: 'person',
    many: 'persons',
  }),
  empty: { profileId: '', mtime: 0, name: '', company: '' },
  model: ({ name, company }) => ({ name, company }),
  sort: (a, b) => (a.name < b.name ? -1 : 1),
}) {}

/** Answers at once, so that only the store is measured. */
const backend = (persons: readonly PersonJson[]) => ({
  // A list call sends no `name` and uses `persons`; an update gets the first person back under its
  // new name. `p0` is the record that the benchmark updates, so the answer fits the id that was
  // asked for.
  post: (_: unknown, { name }: { readonly name?: string }) => of({ success: true, persons, person: { ...persons[0], name } }),
});

function median(work: () => void, times = 101): number {
  const durations = Array.from({ length: times }, () => {
    const start = performance.now();
    work();
    return performance.now() - start;
  });
  // With 101 runs this is index 50, so a few slow runs, such as those before the code is warm, do
  // not shift the figure. A single run is its own median.
  return durations.sort((a, b) => a - b)[Math.floor(times / 2)] ?? 0;
}

it.each([100, 10_000])('%i entities', (count) => {
  // 7919 shares no factor with 100 or 10,000, so all names differ and come out of order: of 100,
  // the second is `Name 19`. The sort therefore has real work to do.
  const persons = Array.from({ length: count }, (_, i) => ({
    profileId: `p${i}`,
    mtime: 1,
    name: `Name ${(i * 7919) % count}`,
    company: 'Quayline',
  }));
  TestBed.configureTestingModule({
    providers: [
      { provide: HttpApiCallService, useValue: backend(persons) },
      { provide: OnlineFacade, useValue: { connectedAt: of(new Date()) } },
      { provide: PersistentCacheService, useValue: { getMulti: () => NEVER } },
    ],
  });
  const service = TestBed.inject(PersonService);
  // Runs once, because a second run would start with a store that is already filled.
  const load = median(() => service.list('org', true).subscribe().unsubscribe(), 1);
  const select = median(() => service.list('org', false).subscribe().unsubscribe(), 11);
  const id = OrgProfileId.make('org', 'p0');
  let seen = 0;
  service
    .personModel(id, false)
    .pipe(skip(1))
    .subscribe(() => seen++);
  // `seen` grows with each update, so the names run `New 0`, `New 1` and so on, and no update
  // repeats the value before it.
  const replace = median(() => service.update(id, { name: `New ${seen}` }));
  expect(seen).toBe(101);
  const ms = (time: number) => `${time.toFixed(time < 1 ? 3 : 1)} ms`;
  console.log(`Store of ${count} entities: load ${ms(load)}, select the sorted list ${ms(select)}, replace one ${ms(replace)}`);
});
