import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { ForeignLinkError } from '@core/hyperlinks/hyperlink-error';
import { LocaleSwitchService } from '@core/locale/locale-switch.service';
import type { Locale } from '@core/locale/locale.api';
import { LogoutActionService } from '@core/session/logout-action.service';
import { LogoutGuardService } from '@navigation/history/logout-guard.service';
import { HyperlinkService } from '@navigation/hyperlinks/hyperlink.service';
import { MivoraInternalUrlToHyperlinkService } from '@navigation/hyperlinks/mivora-internal-url-to-hyperlink.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { PassageComponent } from './passage.component';

/** Runs the action of a backend link, in the language of the link. */
@Component({
  selector: 'kiv-home-lib-hyperlink-action-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, PassageComponent],
  template: `
    <kiv-home-lib-passage [way]="way">
      @if (isForOther()) {
        <button matButton="outlined" (click)="logOut()" i18n="@@start.logout">Log out</button>
      }
    </kiv-home-lib-passage>
  `,
})
export class HyperlinkActionViewComponent {
  private readonly links = inject(MivoraInternalUrlToHyperlinkService);
  private readonly hyperlinks = inject(HyperlinkService);
  private readonly localeSwitch = inject(LocaleSwitchService);
  private readonly logout = inject(LogoutActionService);
  private readonly logoutGuard = inject(LogoutGuardService);
  private readonly params = injectScreen().params;
  protected readonly isForOther = signal(false);
  protected readonly way = this.open();

  protected async logOut(): Promise<void> {
    if (await this.logoutGuard.mayLogOut()) this.logout.logout(`/action/${this.params.hyperlink}`);
  }

  private async open(): Promise<void> {
    const { hyperlink = '', locale } = this.params;
    if (locale) this.localeSwitch.switchWithoutReload(locale as Locale, false);
    try {
      await this.hyperlinks.openLink(await this.links.hyperlink(hyperlink));
    } catch (error) {
      this.isForOther.set(error instanceof ForeignLinkError);
      throw error;
    }
  }
}
