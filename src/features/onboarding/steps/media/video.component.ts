/*
 * Shows an introductory video in a frame, with a link to its page below. The address of the step
 * goes two ways: through the sanitizer into the frame, and through watchAddress into the link.
 * Each appears only if its way yields a value, and a sentence stands in for a missing frame. There
 * is nothing to answer, so going on emits SKIP.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { ForeignPageDirective } from '@core/links/foreign-page.directive';
import { IframeSanitizerService } from '@core/links/iframe-sanitizer.service';
import { watchAddress } from '@core/links/web-address';
import { NewTabLinkComponent } from '@ui-kit/controls/new-tab-link.component';
import type { StepEvent, StepView } from '../../flow/onboard-step';
import { StepFrameComponent } from '../../frame/step-frame.component';

/** The player of another site with a video about the event. */
@Component({
  selector: 'kiv-onboard-lib-step-video',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ForeignPageDirective, NewTabLinkComponent, StepFrameComponent],
  template: `
    <kiv-onboard-lib-step-frame [view]="view()" [hasSkip]="false" (action)="action.emit($event)" (next)="action.emit({ type: 'SKIP' })">
      <h1 i18n="@@onboard_lib.step_video.title">A short introduction</h1>
      @if (frame(); as address) {
        <iframe
          mvForeignPage
          title="Video"
          i18n-title="@@video"
          allow="autoplay; encrypted-media; camera; microphone"
          allowfullscreen
          [src]="address"
        ></iframe>
      } @else {
        <p i18n="@@video_player_lib.refused">This video cannot be shown here.</p>
      }
      @if (page(); as address) {
        <mv-new-tab-link [address]="address" />
      }
    </kiv-onboard-lib-step-frame>
  `,
  styles: `
    iframe {
      width: 100%;
      max-height: 257px;
      aspect-ratio: 16 / 9;
      border: 0;
      border-radius: var(--mv-r-l);
      background: black;
    }
  `,
})
export class OnboardStepVideoComponent {
  private readonly frames = inject(IframeSanitizerService);

  readonly view = input.required<StepView<'VIDEO'>>();
  readonly action = output<StepEvent>();

  /** Of its own, so that a new view does not load the frame again. */
  private readonly url = computed(() => this.view().step.introVideoUrl);
  /**
   * As a computed it is sanitized once per address, not at each check of the template, and the
   * frame keeps its source. An empty result brings up the refusal sentence.
   */
  protected readonly frame = computed(() => this.frames.sanitize(this.url()));
  /**
   * Does not depend on the frame, so a video that is refused there can still have a link.
   */
  protected readonly page = computed(() => watchAddress(this.url()));
}
