import { inject, Injectable } from '@angular/core';
import type { OrgPostId } from '@core/ids/org-ids';
import { ExternalLinkService } from '@core/links/external-link.service';

/** The addresses by which users show others what they see. The backend turns them into links, which open after a login if need be. */
@Injectable({ providedIn: 'root' })
export class DeepLinkUrlService {
  private readonly links = inject(ExternalLinkService);

  post({ orgId, postId }: OrgPostId): string {
    return this.links.addressOf(`/go/post/${orgId}/${postId}`) ?? '';
  }
}
