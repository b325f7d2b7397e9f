import { OrgSubMarkId } from '@core/ids/org-ids';
import { type ConfigSelection, configSelection } from './config-selection';
import type { SubMarksJson } from './tag-select.api';

/** The sub-marks that were chosen for a product or a product search. */
export type SubMarkSelection = ConfigSelection<OrgSubMarkId, SubMarksJson>;
export const SubMarkSelection = configSelection<OrgSubMarkId, SubMarksJson>({
  read: ({ catalogId, subMarkConfigId, subMarks }, orgId) => [OrgSubMarkId.make(orgId, catalogId, subMarkConfigId), subMarks],
  write: ({ catalogId, subMarkId }, subMarks) => ({ catalogId, subMarkConfigId: subMarkId, subMarks }),
});
