import type { OrgProfileId } from '@core/ids/org-ids';
import type { ModelOf } from '@core/store/entity-service';
import type { OrgProfileService } from '@repositories/org-profile/org-profile.service';

export interface PostAuthor {
  /** Missing for people whom the user may not see: visitors see only the speakers. */
  readonly orgProfileId?: OrgProfileId;
  readonly photo: string;
  readonly fullName: string;
  readonly secondLine: string;
}

/** Undefined while the person is loading. */
export function postAuthor(person?: ModelOf<OrgProfileService, 'projection'>): PostAuthor | undefined {
  if (!person || person.isNormal()) return person;
  return { photo: person.photo, fullName: $localize`:@@news_lib.post.organiser:Organiser`, secondLine: '' };
}
