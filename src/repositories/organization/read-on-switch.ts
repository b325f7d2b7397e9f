/*
 * Compares a setting of each held event with the value last seen, and reloads that event's records
 * and lists when it differs. Call it in an injection context, whose end also ends the
 * subscription.
 */
import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { type OrganizationModel, OrganizationService } from './organization.service';

interface Records {
  reload(matches: (id: { readonly orgId: string }) => boolean): void;
  reloadList(orgId: string): void;
}

/** Whether the backend shows these records depends on a setting of their event: whenever that changes, they are read again. */
export function readOnSwitch(records: Records, setting: (organization: OrganizationModel) => unknown): void {
  const settings = new Map<string, unknown>();
  inject(OrganizationService)
    .held('')
    .pipe(takeUntilDestroyed())
    .subscribe((organizations) => {
      for (const organization of organizations) {
        const { orgId } = organization;
        const current = setting(organization);
        // The first sight of an event only records its setting. Values compare by identity, so a
        // setting that builds a new object each time would reload on every emission.
        const hasChanged = settings.has(orgId) && settings.get(orgId) !== current;
        settings.set(orgId, current);
        if (!hasChanged) continue;
        records.reload((id) => id.orgId === orgId);
        records.reloadList(orgId);
      }
    });
}
