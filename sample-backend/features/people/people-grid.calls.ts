import { Locale } from '../../../src/core/locale/locale.api';
import { TranslatedText, type TranslatedTextJson } from '../../../src/core/locale/translated-text.api';
import { orgProfileGridApi } from '../../../src/repositories/org-profile/org-profile-grid.api';
import { recordsIn } from '../../records/entities';
import { type GridFields, gridPageOf } from '../../records/grid';
import { localeOf } from '../../records/present';
import { on } from '../../server/protocol';
import { checkOrganiser } from '../events/event-access';
import { labelFields } from '../events/event-labels';
import { showPerson } from './people-access';
import type { Person } from './people.data';

on(orgProfileGridApi, ['LOGIN'], ({ orgId, state }, caller) => {
  checkOrganiser(caller, orgId);
  const locale = Locale.fromJson(localeOf(caller));
  const inOwn = (text?: TranslatedTextJson | null) => TranslatedText.fromJson(text ?? {}).getTranslation(locale);
  const fields: GridFields<Person> = {
    isParticipant: (it) => !!it.isParticipant,
    isSpeaker: (it) => !!it.isSpeaker,
    isRegistered: (it) => !!it.isRegistered,
    isFirstRun: (it) => !!it.isFirstRun,
    firstName: (it) => it.firstName,
    lastName: (it) => it.lastName,
    email: (it) => it.email,
    category: (it) => it.category,
    ticket: (it) => it.tickets,
    isVip: (it) => !!it.isVip,
    jobTitle: (it) => inOwn(it.jobTitleSource),
    companyName: (it) => inOwn(it.companyNameSource),
    location: (it) => inOwn(it.locationSource),
    website: (it) => it.website,
    locale: (it) => it.locale,
  };
  const { page, rest } = gridPageOf(recordsIn(caller.world.person, orgId), state, fields, labelFields(caller, orgId));
  return { orgProfiles: page.map((it) => showPerson(caller, it, 'source')), ...rest };
});
