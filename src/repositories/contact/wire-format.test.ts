/*
 * Lists three calls of the contact service, each with the address it has to post to and the exact
 * JSON body it has to send.
 */
import { get, wireFormat } from '../wire-format.testing';
import { ContactService } from './contact.service';

wireFormat([
  ['/api/v1/contact/list/own', () => get(ContactService).ownContacts(true), { limit: 100, cursor: '' }],
  ['/api/v1/contact/update-own', () => get(ContactService).update('ann', { isFavorite: true }), { accountId: 'ann', isFavorite: true }],
  ['/api/v1/contact/detail-multi', () => get(ContactService).contactModel('ann', true), { accountIdList: ['ann'] }],
]);
