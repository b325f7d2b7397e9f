import { inject, Injectable } from '@angular/core';
import type { Hyperlink } from '@core/hyperlinks/hyperlink.api';
import type { OrgAnonConfigId } from '@core/ids/org-ids';
import { AnonConfigService } from '@repositories/anon-config/anon-config.service';
import { combineLatest, filter, firstValueFrom } from 'rxjs';
import { DeepLinkUrlService } from '../hyperlinks/deep-link-url.service';
import { MivoraInternalUrlToHyperlinkService } from '../hyperlinks/mivora-internal-url-to-hyperlink.service';
import { MenuService } from '../menu/menu.service';

/** The links by which visitors enter an event. After a login, they lead back into it, also on another device. */
@Injectable({ providedIn: 'root' })
export class EntranceService {
  private readonly configs = inject(AnonConfigService);
  private readonly links = inject(MivoraInternalUrlToHyperlinkService);
  private readonly addresses = inject(DeepLinkUrlService);
  private readonly menu = inject(MenuService);

  async link(id: OrgAnonConfigId): Promise<Hyperlink | undefined> {
    const config = await firstValueFrom(this.configs.orgAnonConfigModel(id, true).pipe(filter((it) => !!it)));
    return this.links.hyperlink(config.url).catch(() => undefined);
  }

  /** The same, and then to what the visitor sees, if that has an address of its own. */
  async linkToScreen(id: OrgAnonConfigId): Promise<Hyperlink | undefined> {
    const [exhibitor, post] = await firstValueFrom(combineLatest([this.menu.orgVendorId, this.menu.orgPostId]));
    const address = exhibitor ? this.addresses.vendorAnon(exhibitor) : post && this.addresses.post(post);
    const link = address && (await this.links.hyperlink(address).catch(() => undefined));
    return link && link.action.actionType === 'ORG_ANON' ? link : this.link(id);
  }
}
