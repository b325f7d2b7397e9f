import { PostPermission } from '@repositories/organization/organization-model';
import type { OrganizationModel } from '@repositories/organization/organization.service';

/** Organisers write posts, and in some events participants as well. */
export function mayWritePosts({ iAmAdmin, posts }: Pick<OrganizationModel, 'iAmAdmin' | 'posts'>, isLoggedIn: boolean): boolean {
  return iAmAdmin || (isLoggedIn && posts.postPermission === PostPermission.MEMBER);
}
