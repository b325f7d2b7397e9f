/*
 * Registers the calls for visitors' links with the shared onEntity, and gives a new link its menu
 * setting and an address made from its id.
 */
import { anonConfigApi } from '../../../src/repositories/anon-config/anon-config.api';
import { onEntity } from '../../records/entities';

onEntity(anonConfigApi, ({ anonConfig }) => anonConfig, {
  isOpen: true,
  isListInternal: true,
  added: (id) => ({ isMainMenuEnabled: true, url: `/go/${id}`, ticketUrlSource: {} }),
});
