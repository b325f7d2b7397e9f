import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { LocaleFlagService } from '@core/locale/locale-flag.service';
import { LocaleNameService } from '@core/locale/locale-name.service';
import type { Locale } from '@core/locale/locale.api';
import { ActionMenuService } from '@ui-kit/action-sheet/action-menu.service';
import type { LectureVideoView } from '../lecture-detail-view';

const title = $localize`:@@lecture_detail_lib.video_language:Video language`;

/** Shows the language of a session's video, and lets the user choose another one. */
@Component({
  selector: 'kiv-lecture-detail-lib-language-switcher',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, MatIcon],
  template: `
    @let hasChoice = view().available.length > 1;
    <button
      matButton="outlined"
      type="button"
      aria-haspopup="menu"
      [attr.aria-label]="title + ': ' + names.native(view().selected)"
      [disabled]="!hasChoice"
      (click)="choose($event)"
    >
      <mat-icon svgIcon="kiv-language" />{{ label(view().selected) }}
      @if (hasChoice) {
        <mat-icon iconPositionEnd svgIcon="kiv-keyboard-arrow-down" />
      }
    </button>
  `,
  styles: `
    button {
      --mat-button-outlined-container-height: 32px;
      --mat-button-outlined-container-shape: var(--mv-r-s);
      --mat-button-outlined-horizontal-padding: var(--mv-3);
    }
  `,
})
export class VideoLanguageComponent {
  private readonly menus = inject(ActionMenuService);
  private readonly flags = inject(LocaleFlagService);
  protected readonly names = inject(LocaleNameService);
  protected readonly title = title;

  readonly view = input.required<LectureVideoView>();
  readonly localeChange = output<Locale>();

  protected label(locale: Locale): string {
    return this.names.native(locale).toLocaleUpperCase();
  }

  protected choose({ currentTarget }: Event): void {
    const choices = this.view().available.map((locale) => ({ label: `${this.flags.get(locale)} ${this.label(locale)}`, event: locale }));
    this.menus.open(currentTarget as HTMLElement, title, choices).subscribe((locale) => this.localeChange.emit(locale));
  }
}
