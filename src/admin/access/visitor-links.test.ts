/*
 * Runs the saving of visitor links against a fake backend and checks both the requests and the
 * form that results. The fake answers the list with three links, records each request that would
 * change something, and refuses those that a test picks. The form is merged after each save as the
 * table does it, so the second save shows what is still left to send.
 */
import { TestBed } from '@angular/core/testing';
import type { Call } from '@core/requests/call';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { type AnonConfigJson, anonConfigApi } from '@repositories/anon-config/anon-config.api';
import { AnonConfigService } from '@repositories/anon-config/anon-config.service';
import { filter, firstValueFrom, lastValueFrom } from 'rxjs';
import { afterSave, isUnsaved, newVisitorLink, type VisitorLink, visitorLink } from './visitor-links';
import { VisitorLinksService } from './visitor-links.service';

const json = (anonConfigId: string, fields: Partial<AnonConfigJson> = {}): AnonConfigJson => ({
  anonConfigId,
  mtime: 1,
  name: anonConfigId,
  tickets: ['visitor', 'business'],
  registrationOption: 'MIVORA',
  loginOrgSubscription: 'TICKET',
  isMainMenuEnabled: true,
  isOrgMenuEnabled: true,
  url: `/go/${anonConfigId}`,
  ...fields,
});

/**
 * Listing and reading are answered before anything is recorded, so sent holds only creations,
 * changes and deletions. Refused requests are in it as well, because they are recorded before the
 * refusal. An accepted one returns the default record with the requested fields on top, under the
 * id 'made' if it had none.
 */
function setUp(refused: (request: Partial<AnonConfigJson>) => boolean) {
  const sent: (readonly [url: string, request: object])[] = [];
  const answer = ({ url }: Call<object, object>, request: Partial<AnonConfigJson> & { readonly configId?: string }) => {
    if (url === anonConfigApi.list.url) return { success: true, orgAnonConfigs: ['press', 'trade', 'old'].map((id) => json(id)) };
    if (url === anonConfigApi.read.url) return { success: false };
    sent.push([url.split('/').at(-1)!, request]);
    if (refused(request)) return { success: false, message: 'Not now.' };
    return { success: true, orgAnonConfig: json(request.configId ?? 'made', request) };
  };
  TestBed.configureTestingModule({ providers: [...provideStoreWith(answer), VisitorLinksService] });
  return { links: TestBed.inject(VisitorLinksService), configs: TestBed.inject(AnonConfigService), sent };
}

it('sends of each link only what has changed, and again only what was refused', async () => {
  let isBusy = true;
  const { links, configs, sent } = setUp(({ name }) => isBusy && name === 'Journalists');
  // The list may emit before it is loaded, so the test waits for the complete one.
  const { array } = await firstValueFrom(configs.list('expo', true).pipe(filter(({ status }) => status === 'COMPLETE')));
  const [press, trade, old] = array.map(visitorLink) as [VisitorLink, VisitorLink, VisitorLink];
  expect([press, trade, old].some(isUnsaved)).toBe(false);

  // The space at the end is cut only for sending. The form keeps 'Guests ', and this alone does
  // not count as a change later.
  const guests = { ...newVisitorLink(), name: 'Guests ' };
  let form: readonly VisitorLink[] = [{ ...press, name: 'Journalists' }, trade, { ...old, isRemoved: true }, guests];
  // Only prepares the save, with the form as it is now. It starts with the subscription of
  // lastValueFrom below, when the listener for the results is already in place.
  const sending = links.save('expo', form);
  form = form.map((it) => (it === guests ? { ...it, isOrgMenuEnabled: true } : it)); // edited while it is being saved
  links.saved.subscribe((saved) => (form = afterSave(form, saved)));
  expect(await lastValueFrom(sending)).toMatchObject({ status: 'ERROR' });
  expect(sent).toEqual([
    ['update', { orgId: 'expo', configId: 'press', name: 'Journalists' }],
    ['delete', { orgId: 'expo', configId: 'old' }],
    ['create', expect.objectContaining({ orgId: 'expo', name: 'Guests', tickets: [], registrationOption: 'MIVORA' })],
  ]);
  // The deleted link is gone, and the refused one keeps its new name and its error. The new link
  // is stored by now, but remains unsaved because its event menu was switched on after it had been
  // handed over.
  expect(form.map((it) => [it.name, it.error, isUnsaved(it)])).toEqual([
    ['Journalists', 'Not now.', true],
    ['trade', undefined, false],
    ['Guests ', undefined, true],
  ]);

  isBusy = false;
  // Empties the array in place, since the fake backend goes on writing to this same one.
  sent.length = 0;
  expect(await lastValueFrom(links.save('expo', form))).toMatchObject({ status: 'SUCCESS' });
  // The new link is now changed under its id, with the one field edited meanwhile, and not created
  // a second time.
  expect(sent).toEqual([
    ['update', { orgId: 'expo', configId: 'press', name: 'Journalists' }],
    ['update', { orgId: 'expo', configId: 'made', isOrgMenuEnabled: true }],
  ]);
  expect(form.some(isUnsaved)).toBe(false);
});

it('shows a link again that could not be deleted', async () => {
  const { links, configs } = setUp(() => true);
  const { array } = await firstValueFrom(configs.list('expo', true).pipe(filter(({ status }) => status === 'COMPLETE')));
  // Subscribes before the save starts, because the results are not repeated for late listeners.
  const saved = firstValueFrom(links.saved);
  links.save('expo', [{ ...visitorLink(array[0]!), isRemoved: true }]).subscribe();
  expect(await saved).toMatchObject([{ now: { name: 'press', isRemoved: false, error: 'Not now.' } }]);
});
