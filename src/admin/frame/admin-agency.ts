import { inject, type Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { injectScreen } from '@navigation/screens/inject-screen';
import { type AgencySource, AgencyService } from '@repositories/agency/agency.service';
import { filter } from 'rxjs';

/** The agency whose back office is open, for its pages and cards; '' in the console of an event. Needs an injection context. */
export function adminAgencyId(): string {
  return injectScreen().params.agencyId ?? '';
}

/** Undefined until it is loaded. Needs an injection context. */
export function adminAgency(): Signal<AgencySource | undefined> {
  return toSignal(
    inject(AgencyService)
      .agencySource(adminAgencyId(), true)
      .pipe(filter((agency) => !!agency?.isNormal())),
  );
}
