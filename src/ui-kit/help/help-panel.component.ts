import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import { IframeSanitizerService } from '@core/links/iframe-sanitizer.service';

/** A page with a player. Its size gives the frame its proportions. */
export interface HelpVideo {
  readonly url: string;
  readonly title?: string;
  readonly width?: number;
  readonly height?: number;
}

/** What help looks like when it says more than a card: a title, text, buttons in a row below it, and a video beside it. */
@Component({
  selector: 'mv-help-panel',
  imports: [MatIcon],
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
  protected readonly ratio = computed(() => (this.video()?.width ?? 16) / (this.video()?.height ?? 9));
}
