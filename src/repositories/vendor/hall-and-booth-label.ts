import type { OrgMapFeatureId, OrgMapLayerId } from '@core/ids/org-ids';
import { MapAvailability } from '../organization/organization-model';
import type { OrganizationModel } from '../organization/organization.service';
import type { VendorModel } from './vendor.service';

/** Where an exhibitor is found, in one line. */
export interface HallAndBoothLabel {
  readonly label: string;
  /** Its place on the event's map. */
  readonly mapRef?: { readonly orgMapLayerId: OrgMapLayerId; readonly orgMapFeatureId: OrgMapFeatureId };
}

/** Events with a map of their own say there where everybody is; what exhibitors have typed counts only for the others. */
export function hallAndBoothLabel(
  { hall, booth, mapRef }: Pick<VendorModel, 'hall' | 'booth' | 'mapRef'>,
  { mapConfig }: Pick<OrganizationModel, 'mapConfig'>,
): HallAndBoothLabel | undefined {
  if (mapConfig.availability !== MapAvailability.ENABLED) {
    const label = joined(hall, booth);
    return label ? { label } : undefined;
  }
  if (!mapRef) return undefined;
  const { layerName, featureName, count, orgMapLayerId, orgMapFeatureId } = mapRef;
  const place = joined(layerName, featureName);
  const more = count - 1;
  return {
    label: more > 0 ? $localize`:@@repo_vendor_lib.hall_and_booth.plus_count_more:${place}:text: + ${more}:count: more` : place,
    mapRef: { orgMapLayerId, orgMapFeatureId },
  };
}

function joined(...parts: readonly string[]): string {
  return parts.filter((it) => it.trim()).join(', ');
}
