import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import { ForeignPageDirective } from '@core/links/foreign-page.directive';
import { IframeSanitizerService } from '@core/links/iframe-sanitizer.service';
import { watchAddress } from '@core/links/web-address';
import { NewTabLinkComponent } from '../controls/new-tab-link.component';

/** A web page with a video player. Its size sets the frame's aspect ratio. */
export interface HelpVideo {
  readonly url: string;
  readonly title?: string;
  readonly width?: number;
  readonly height?: number;
}

/** The layout of longer help: a title, text, a row of buttons below it, and a video beside it. */
@Component({
  selector: 'mv-help-panel',
  imports: [ForeignPageDirective, MatIcon, NewTabLinkComponent],
  templateUrl: './help-panel.component.html',
  styleUrl: './help-panel.component.scss',
  host: { role: 'note' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HelpPanelComponent {
  readonly heading = input<string>();
  readonly video = input<HelpVideo>();

  private readonly sanitizer = inject(IframeSanitizerService);
  protected readonly frame = computed(() => this.sanitizer.sanitize(this.video()?.url ?? ''));
  protected readonly page = computed(() => watchAddress(this.video()?.url ?? ''));
  protected readonly ratio = computed(() => (this.video()?.width ?? 16) / (this.video()?.height ?? 9));
}
