/*
 * Expects `blockByAccountId` to reach the spam endpoint with the account's id alone.
 */
import { get, wireFormat } from '../wire-format.testing';
import { BlockService } from './block.service';

wireFormat([['/api/v1/spam/mark', () => get(BlockService).blockByAccountId('ann', true), { accountId: 'ann' }]]);
