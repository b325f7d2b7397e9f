import type { OrgProfileId } from '@core/ids/org-ids';

export interface Neighbours {
  readonly previous?: OrgProfileId;
  readonly next?: OrgProfileId;
  /** It is time to load the next page of the search. */
  readonly isNearEnd: boolean;
}

/** Who comes before and after a person in the results of the search. After somebody who is not among them comes the first. */
export function neighboursOf(current: OrgProfileId, found: readonly OrgProfileId[]): Neighbours {
  const at = found.indexOf(current);
  return { previous: found[at - 1], next: found[at + 1], isNearEnd: at > found.length - 3 };
}
