import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { LocaleSwitchService } from '@core/locale/locale-switch.service';
import { Locale } from '@core/locale/locale.api';
import { WantedPlaceService } from '@core/session/wanted-place.service';
import { OldLinkService } from '@navigation/hyperlinks/old-link.service';
import { HomeLibRouteService } from '@navigation/screens/home-lib-route.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';
import { WhitelabelConfigService } from '@repositories/whitelabel/whitelabel-config.service';
import { LinkPassageComponent } from './link-passage.component';
import { QuestionService } from './question';

/** Opens a link of an older e-mail, or an address of an older version of the app. */
@Component({
  selector: 'mv-old-link-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [LinkPassageComponent],
  providers: [QuestionService],
  template: '<mv-link-passage [way]="way" />',
})
export class OldLinkViewComponent {
  private readonly address = injectScreen().params['address'] ?? '';
  private readonly edition = inject(WhitelabelConfigService);
  private readonly links = inject(OldLinkService);
  private readonly localeSwitch = inject(LocaleSwitchService);
  private readonly questions = inject(QuestionService);
  private readonly routes = inject(HomeLibRouteService);
  private readonly signin = inject(LoginSigninLibRouteService);
  private readonly wanted = inject(WantedPlaceService);
  protected readonly way = this.open();

  private async open(): Promise<void> {
    const link = this.links.find(this.address);
    if (!link) return this.routes.gotoInvalid();
    const { locale: name, email } = link.emailLink ?? {};
    const locale = Locale.getValueOrUndefined(name);
    if (locale) this.localeSwitch.switchWithoutReload(locale, false);

    const obstacle = this.links.obstacle(link);
    if (obstacle === 'OTHER_ACCOUNT') return this.questions.offerLogout(this.address, email);
    if (obstacle === 'LOGIN') {
      this.wanted.remember(this.address);
      // What is for everybody is also for those who have no account yet.
      const signUp =
        link.emailLink && !link.owner && this.edition.canRegister ? [$localize`:@@signin_lib.register_password.button:Sign up`] : [];
      const question = $localize`:@@old_link.login:Please log in to open this link.`;
      const choice = await this.questions.confirm(question, $localize`:@@start.login:Log in`, ...signUp);
      return choice ? this.signin.gotoRegisterEmail(email) : this.signin.gotoLoginEmail(email, undefined, locale);
    }
    const deed = await link.deed?.();
    if (deed) await this.questions.confirm(deed.question, deed.label);
    await (deed ? deed.run() : link.open());
  }
}
