import { inject, type Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { OrganizationService } from '@repositories/organization/organization.service';
import { filter } from 'rxjs';
import { adminOrgId } from './admin-org-id';
import type { EventSource } from './console-page';

/** The event whose console is open, for its pages and cards. Undefined until it is loaded. Needs an injection context. */
export function adminEvent(): Signal<EventSource | undefined> {
  return toSignal(
    inject(OrganizationService)
      .organizationSource(adminOrgId(), true)
      .pipe(filter((event) => !!event?.isNormal())),
  );
}
