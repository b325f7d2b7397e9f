import type { OrgProfileId } from '@core/ids/org-ids';
import { known } from '@core/store/absence';
import type { ModelOf } from '@core/store/entity-service';
import type { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { PostPermission } from '@repositories/organization/organization-model';
import type { OrganizationModel } from '@repositories/organization/organization.service';

export interface PostAuthor {
  /** Missing for people whom the user may not see: visitors see only the speakers. */
  readonly orgProfileId?: OrgProfileId;
  readonly photo: string;
  readonly fullName: string;
  readonly secondLine: string;
}

/**
 * Undefined while the person is not known. Who is hidden from visitors, or has left, can only be an organiser where nobody else writes posts.
 */
export function postAuthor(
  person: ModelOf<OrgProfileService, 'projection'> | undefined,
  org: OrganizationModel | undefined,
): PostAuthor | undefined {
  const author = known(person);
  if (!author || author.isNormal()) return author;
  if (!org?.isNormal()) return undefined;
  const fullName =
    org.posts.postPermission === PostPermission.ADMIN
      ? $localize`:@@news_lib.post.organiser:Organiser`
      : $localize`:@@chat_lib.somebody:Somebody`;
  return { photo: author.photo, fullName, secondLine: '' };
}
