import { inject, type Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { OrganizationService } from '@repositories/organization/organization.service';
import { map, of, switchMap } from 'rxjs';
import { MenuService } from '../menu/menu.service';

/** The name of the event that the user is in. Called where a component is constructed. */
export function eventName(): Signal<string | undefined> {
  const organizations = inject(OrganizationService);
  const event = inject(MenuService).orgId.pipe(
    switchMap((orgId) => (orgId ? organizations.organizationModel(orgId, true) : of(undefined))),
  );
  return toSignal(event.pipe(map((it) => it?.name)));
}
