/*
 * Draws a small model of an e-mail from the branding that is being edited, so that changes show
 * before they are saved. The event's saved branding and the unsaved field values are merged in one
 * signal, from which logo, button colours, texts and block styles are computed. Header, sections
 * and side texts count as numbered blocks, so that blockStyle can be told which is first and which
 * is last; the footer has no number.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatIcon } from '@angular/material/icon';
import type { FormValues } from '@core/forms/record-form';
import type { TranslatedText } from '@core/locale/translated-text.api';
import { LocaleService } from '@core/locale/locale.service';
import { LoginService } from '@core/session/login.service';
import { isHexColor, isLightColor } from '@core/values/colors';
import { FormattedText } from '@core/values/formatted-text';
import { messageMarkup } from '@repositories/chat/message-markup';
import { ContactService } from '@repositories/contact/contact.service';
import { blockStyle } from '@repositories/custom-email/email-layout';
import { PortraitComponent } from '@ui-kit/images/portrait.component';
import { RenderedMarkdownComponent } from '@ui-kit/markdown/rendered-markdown.component';
import { defaultColors } from '@ui-kit/theme/theme';
import type { EventSource } from '../../frame/console-page';
import { emailLogoOf } from '../branding/email-branding.cards';

/**
 * These double as block numbers: they start at 1, after the header's 0, and must run without gaps
 * for the last block to be found by counting.
 */
const SECTIONS = [1, 2, 3];

/** The blocks of an e-mail, with the branding that is being entered. */
@Component({
  selector: 'mv-email-layout-preview',
  imports: [MatIcon, PortraitComponent, RenderedMarkdownComponent],
  template: `
    @if (branding().headerVisible) {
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
        <span [style]="button()">
          <ng-container i18n="@@email_configuration_lib.layout_settings.preview_section">section</ng-container>
        </span>
      </div>
    }
    @if (hasSides()) {
      <div class="sides" [style]="styleOf(sections.length + 1)">
        <kiv-rendered-markdown [markdown]="text('textLeft')" />
        <kiv-rendered-markdown [markdown]="text('textRight')" />
      </div>
    }
    <div class="footer">
      @if (event().isPoweredByVisible) {
        <mat-icon svgIcon="kiv-mivora_logo_gradient" />
      }
      <kiv-rendered-markdown [markdown]="text('textFooter')" />
    </div>
  `,
  styleUrl: './layout-preview.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LayoutPreviewComponent {
  readonly event = input.required<EventSource>();
  /** Fields of the branding that may not be saved yet. */
  readonly changes = input.required<FormValues>();

  private readonly locale = inject(LocaleService).locale;
  /**
   * The account is read once, at creation. Until the contact arrives the signal is undefined, so
   * the template asks for the photo with a question mark.
   */
  protected readonly user = toSignal(inject(ContactService).contactModel(inject(LoginService).accountId() ?? '', true));
  /**
   * The entered values come second and win over the saved ones; fields missing from the changes
   * keep what is saved.
   */
  protected readonly branding = computed((): EventSource['branding'] => ({ ...this.event().branding, ...this.changes() }));
  protected readonly logo = computed(() => (emailLogoOf(this.branding()) === 'ORGANIZATION' ? this.event().logo : undefined));
  protected readonly button = computed(() => {
    const { primaryColor } = this.branding();
    // While a colour is being typed it may not be a valid hex value yet, so the default stands in,
    // and the text colour is always chosen for a usable background.
    const background = isHexColor(primaryColor) ? primaryColor : defaultColors.primary;
    return { background, color: isLightColor(background) ? '#000000' : '#ffffff' };
  });
  /**
   * One filled side is enough to show the row, and spaces alone count as empty.
   */
  protected readonly hasSides = computed(() => [this.branding().textLeft, this.branding().textRight].some((it) => !it.trim().isEmpty()));
  protected readonly sections = SECTIONS;

  protected text(name: 'textLeft' | 'textRight' | 'textFooter'): FormattedText {
    const text: TranslatedText = this.branding()[name];
    return FormattedText.fromHtml(messageMarkup(text.forReader(this.locale, this.event().locales)));
  }

  /** The header is block 0, and the texts at the sides follow the sections. */
  protected styleOf(block: number) {
    const branding = this.branding();
    // With three sections the last block is 3, or 4 if the side texts are shown. Without a header,
    // block 1 is the first instead of 0, so exactly one drawn block is first and one last.
    const last = SECTIONS.length + (this.hasSides() ? 1 : 0);
    return blockStyle(branding, block === (branding.headerVisible ? 0 : 1), block === last);
  }
}
