import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatIcon } from '@angular/material/icon';
import { LocaleService } from '@core/locale/locale.service';
import { LoginService } from '@core/session/login.service';
import { FormattedText } from '@core/values/formatted-text';
import { messageMarkup } from '@repositories/chat/message-markup';
import { ContactService } from '@repositories/contact/contact.service';
import { blockStyle, type EmailLayout } from '@repositories/custom-email/email-layout';
import { PortraitComponent } from '@ui-kit/images/portrait.component';
import { RenderedMarkdownComponent } from '@ui-kit/markdown/rendered-markdown.component';
import type { EventSource } from '../../frame/console-page';
import { emailLogoOf } from '../branding/email-branding.cards';

const SECTIONS = [1, 2, 3];

/** The blocks of an e-mail, with the layout that is being entered. */
@Component({
  selector: 'mv-email-layout-preview',
  imports: [MatIcon, PortraitComponent, RenderedMarkdownComponent],
  template: `
    @if (layout().headerVisible) {
      <div class="header" [style]="styleOf(0)">
        @if (logo(); as logo) {
          <img alt="" [src]="logo" />
        } @else {
          <mat-icon svgIcon="kiv-mivora_logo_gradient" />
        }
        <mv-portrait size="32" [photo]="user()?.photo" />
      </div>
    }
    @for (section of sections; track section) {
      <div class="section" [style]="styleOf(section)">
        <ng-container i18n="@@email_configuration_lib.layout_settings.preview_section">section</ng-container>
      </div>
    }
    <div class="footer">
      <kiv-rendered-markdown [markdown]="footer()" />
    </div>
  `,
  styleUrl: './layout-preview.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LayoutPreviewComponent {
  readonly event = input.required<EventSource>();
  readonly layout = input.required<EmailLayout & { readonly headerVisible: boolean }>();

  private readonly locale = inject(LocaleService).locale;
  protected readonly user = toSignal(inject(ContactService).contactModel(inject(LoginService).accountId() ?? '', true));
  protected readonly logo = computed(() => (emailLogoOf(this.event()) === 'ORGANIZATION' ? this.event().logo : undefined));
  protected readonly footer = computed(() => {
    const { branding, primaryLocale } = this.event();
    return FormattedText.fromHtml(messageMarkup(branding.textFooter.getTranslation(this.locale, primaryLocale)));
  });
  protected readonly sections = SECTIONS;

  /** The header is block 0. */
  protected styleOf(block: number) {
    const first = this.layout().headerVisible ? 0 : 1;
    return blockStyle(this.layout(), block === first, block === SECTIONS.length);
  }
}
