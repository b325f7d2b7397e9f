import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { LocaleSwitchService } from '@core/locale/locale-switch.service';
import { type Locale } from '@core/locale/locale.api';
import { HyperlinkService } from '@navigation/hyperlinks/hyperlink.service';
import { MivoraInternalUrlToHyperlinkService } from '@navigation/hyperlinks/mivora-internal-url-to-hyperlink.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { PassageComponent } from './passage.component';

/** Runs the action of a backend link, in the language of the link. */
@Component({
  selector: 'kiv-home-lib-hyperlink-action-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PassageComponent],
  template: '<kiv-home-lib-passage [way]="way" />',
})
export class HyperlinkActionViewComponent {
  private readonly links = inject(MivoraInternalUrlToHyperlinkService);
  private readonly hyperlinks = inject(HyperlinkService);
  private readonly localeSwitch = inject(LocaleSwitchService);
  private readonly params = injectScreen().params;
  protected readonly way = this.open();

  private async open(): Promise<void> {
    const { hyperlink = '', locale } = this.params;
    if (locale) this.localeSwitch.switchWithoutReload(locale as Locale, false);
    await this.hyperlinks.openLink(await this.links.hyperlink(hyperlink));
  }
}
