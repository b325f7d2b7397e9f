/*
 * Keeps people outside of any event in a cached store, read through `profileApi` and shaped by
 * `readPerson`. The empty record's `mtime` of 0 leaves its name blank.
 */
import { Injectable } from '@angular/core';
import { plainId } from '@core/store/declaration';
import { entityService, type ModelOf } from '@core/store/entity-service';
import { readPerson } from './person';
import { profileApi } from './profile.api';

/** People outside of any event. */
@Injectable({ providedIn: 'root' })
export class ProfileService extends entityService({
  name: 'profile',
  id: plainId,
  api: profileApi,
  empty: { profileId: '', mtime: 0 },
  model: readPerson,
  isCached: true,
}) {}

export type ProfileModel = ModelOf<ProfileService>;
