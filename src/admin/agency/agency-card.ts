/*
 * Completes a settings card so that it loads one agency and saves changes to it. The caller
 * supplies everything but the source and the save.
 */
import { inject } from '@angular/core';
import type { AgencyChanges } from '@repositories/agency/agency.api';
import { type AgencySource, AgencyService } from '@repositories/agency/agency.service';
import { settingsCard, type SettingsCard } from '../card/settings-card';
import { adminAgencyId } from '../frame/admin-agency';

/** A settings card of an agency: its fields read the agency, and send changes of it. */
export function agencyCard(card: Omit<SettingsCard<AgencySource, AgencyChanges>, 'source' | 'save'>) {
  return settingsCard<AgencySource, AgencyChanges>({
    ...card,
    // The agency's id is read when the card is set up, and the functions returned here and below
    // keep using it.
    source: () => {
      const [agencies, agencyId] = [inject(AgencyService), adminAgencyId()];
      return () => ({ stored: agencies.agencySource(agencyId, true), retry: () => agencies.reload([agencyId]) });
    },
    save: () => {
      const [agencies, agencyId] = [inject(AgencyService), adminAgencyId()];
      return (_, changes) => agencies.update(agencyId, changes);
    },
  });
}
