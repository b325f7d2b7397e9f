import { InjectionToken } from '@angular/core';
import type { OrgVendorId } from '@core/ids/org-ids';
import type { VendorEditSection } from './vendor-display-view';

/** Opens the form of one section of an exhibitor's page, over the screen. */
export const SECTION_FORM = new InjectionToken<(orgVendorId: OrgVendorId, section: VendorEditSection) => Promise<void>>('section form');
