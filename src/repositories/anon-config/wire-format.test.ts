/*
 * Lists one configuration from a fake reply, removes it, and checks under which name its id goes
 * back.
 */
import { get, orgId, wireFormat } from '../wire-format.testing';
import { AnonConfigService } from './anon-config.service';

const wire = wireFormat();

it('names a visitor configuration `anonConfigId` in records, and `configId` in requests', () => {
  wire.reply = () => ({ success: true, orgAnonConfigs: [{ anonConfigId: 'guests', mtime: 1 }] });
  const configs = get(AnonConfigService);
  configs
    .list(orgId, true)
    .subscribe(({ array: [config] }) => config && configs.remove(config.getId()))
    .unsubscribe();
  // The request for the list comes first in sent, so the deletion is at index 1.
  expect(wire.sent[1]).toEqual(['/api/v1/org/anon-config/delete', { orgId, configId: 'guests' }]);
});
