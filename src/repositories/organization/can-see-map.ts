import { MapAvailability } from './organization-model';
import type { OrganizationModel } from './organization.service';

/** While organisers prepare the map, it is for them only. */
export function canSeeMap({ mapConfig: { availability }, iAmAdmin }: Pick<OrganizationModel, 'mapConfig' | 'iAmAdmin'>): boolean {
  return availability === MapAvailability.ENABLED || (availability === MapAvailability.ADMIN && iAmAdmin);
}
