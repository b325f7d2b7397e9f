/*
 * Pins the request body for reading a profile by its id.
 */
import { get, wireFormat } from '../wire-format.testing';
import { FullProfileService } from './full-profile.service';

wireFormat([['/api/v1/profile/detail', () => get(FullProfileService).fullProfileByProfileId('ann', true), { profileId: 'ann' }]]);
