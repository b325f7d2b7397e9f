import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { HyperlinkError } from '@core/hyperlinks/hyperlink-error';
import { decodeHyperlink, Hyperlink } from '@core/hyperlinks/hyperlink.api';
import { LocaleSwitchService } from '@core/locale/locale-switch.service';
import { HyperlinkService } from '@navigation/hyperlinks/hyperlink.service';
import { UIRouterGlobals } from '@uirouter/angular';
import { PassageComponent } from './passage.component';

/** Does what a link of the backend is for, in the language of the link. */
@Component({
  selector: 'kiv-home-lib-hyperlink-action-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PassageComponent],
  template: '<kiv-home-lib-passage [way]="way" />',
})
export class HyperlinkActionViewComponent {
  private readonly hyperlinks = inject(HyperlinkService);
  private readonly localeSwitch = inject(LocaleSwitchService);
  private readonly params = inject(UIRouterGlobals).params;
  protected readonly way = this.open();

  private async open(): Promise<void> {
    const { hyperlink, locale } = this.params;
    if (locale) this.localeSwitch.switchWithoutReload(locale, false);
    await this.hyperlinks.openLink(decode(hyperlink));
  }
}

function decode(token: string): Hyperlink {
  try {
    return decodeHyperlink(token);
  } catch {
    throw new HyperlinkError($localize`:@@login_signin_lib.login_password.error.hyperlink.invalid:Link invalid.`);
  }
}
