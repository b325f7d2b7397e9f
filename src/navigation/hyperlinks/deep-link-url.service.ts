import { inject, Injectable } from '@angular/core';
import type { OrgPostId, OrgVendorId } from '@core/ids/org-ids';
import { ExternalLinkService } from '@core/links/external-link.service';

/** The addresses by which users show others what they see. The backend turns them into links, which open after a login if need be. */
@Injectable({ providedIn: 'root' })
export class DeepLinkUrlService {
  private readonly links = inject(ExternalLinkService);

  /** For people without an account, who come in as visitors of the event. */
  vendorAnon({ orgId, vendorId }: OrgVendorId): string {
    return this.links.addressOf(`/go/vendor/${orgId}/${vendorId}`) ?? '';
  }

  post({ orgId, postId }: OrgPostId): string {
    return this.links.addressOf(`/go/post/${orgId}/${postId}`) ?? '';
  }
}
