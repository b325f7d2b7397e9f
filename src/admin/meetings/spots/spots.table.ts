/*
 * Describes the columns of the spots table: a name to search by text, and three numbers to filter
 * by label.
 */
import type { SpotModel } from '@repositories/spot/spot.service';
import type { AdminTable, TableColumn } from '../../table/admin-table';

function numberColumn(id: 'priority' | 'capacity' | 'limit', title: string): TableColumn<SpotModel> {
  // Only a missing number becomes "None"; 0 would stay "0". The labels are ordered as text, so
  // "10" stands before "2", while `value` stays a number.
  const label = (spot: SpotModel) => String(spot[id] ?? $localize`:@@org_admin.spots.none:None`);
  return { id, title, width: 140, align: 'end', value: (spot) => spot[id], filter: { kind: 'LABEL', label, order: 'TEXT' } };
}

/**
 * The dialog uses these labels too, so a field and its column have the same name.
 */
export const spotLabels = {
  name: $localize`:@@org_admin.rooms.name:Name`,
  priority: $localize`:@@org_admin.spots.priority:Priority`,
  capacity: $localize`:@@org_admin.rooms.capacity:Capacity`,
  limit: $localize`:@@org_admin.spots.limit:Limit`,
};

export const spotsTable: AdminTable<SpotModel> = {
  key: 'MEETING_SPOT',
  rowId: (spot) => spot.getId().spotId,
  columns: [
    { id: 'name', title: spotLabels.name, width: 380, isTitle: true, value: ({ name }) => name, filter: { kind: 'TEXT' } },
    numberColumn('priority', spotLabels.priority),
    { ...numberColumn('capacity', spotLabels.capacity), isSortable: false },
    { ...numberColumn('limit', spotLabels.limit), isSortable: false },
  ],
};
