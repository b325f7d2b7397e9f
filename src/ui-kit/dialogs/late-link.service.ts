import { inject, Injectable, Injector } from '@angular/core';
import { BlockedTabError, ExternalLinkService, type PopupTab } from '@core/links/external-link.service';

/** Opens pages whose address has become known only after the press, with another press where the browser insists on one. */
@Injectable({ providedIn: 'root' })
export class LateLinkService {
  private readonly links = inject(ExternalLinkService);
  private readonly injector = inject(Injector);

  /** `popup` is the tab that was opened in the press. Rejects a URL that must not be opened. */
  async open(link: string, popup: PopupTab = {}): Promise<void> {
    try {
      await this.links.openIndirect(link, popup);
    } catch (error) {
      if (!(error instanceof BlockedTabError)) throw error;
      const { GenericDialogService } = await import('./generic-dialog.service');
      this.injector.get(GenericDialogService).open({
        title: $localize`:@@late_link.title:The page is ready`,
        text: $localize`:@@late_link.text:It opens in a new tab, which your browser allows only when you press a button.`,
        cancelButton: { label: $localize`:@@cancel:Cancel` },
        submitButton: { label: $localize`:@@late_link.open:Open page`, run: () => this.links.open(link) },
        clickOutsideToClose: true,
      });
    }
  }
}
