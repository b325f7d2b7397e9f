/*
 * Shows the finder as a whole page, with the same step and message components as the dialog. Views
 * come from a view model of the page's own, and events from the content, the header and the back
 * action all end in its `handle`. The screen's params start the flow, and a completed booking
 * finishes the page's place in the history.
 */
import { ChangeDetectionStrategy, Component, effect, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { BackService } from '@core/leaving/back.service';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { injectScreen } from '@navigation/screens/inject-screen';
import { FinderMessageComponent } from './finder-message.component';
import { FinderStepComponent } from './finder-step.component';
import { FinderViewModel } from './finder.view-model';

/** Each of the finder's screens on a phone. Next and Back are in the header. */
@Component({
  selector: 'kiv-pair-finder-lib-pair-finder-mobile-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FinderMessageComponent, FinderStepComponent],
  providers: [FinderViewModel],
  template: `
    @if (view(); as view) {
      <kiv-pair-finder-lib-pair-finder [heading]="view.title" [view]="view.content" (action)="viewModel.handle($event)" />
      <kiv-pair-finder-lib-message [view]="view" (action)="viewModel.handle($event)" />
    }
  `,
  styles: `
    :host {
      --finder-surface: var(--mv-sheet);
      display: flex;
      flex-direction: column;
      box-sizing: border-box;
      min-height: 100%;
      padding: var(--mv-4);
      padding-bottom: 0;
      background: var(--mv-sheet);
    }

    kiv-pair-finder-lib-pair-finder {
      flex: 1;
      align-content: start;
    }
  `,
})
export class FinderPageComponent {
  protected readonly viewModel = inject(FinderViewModel);
  protected readonly view = toSignal(this.viewModel.view);

  constructor() {
    const [history, back] = [inject(HistoryRouteService), inject(BackService)];
    this.viewModel.params.set(injectScreen().params);
    this.viewModel.booked.pipe(takeUntilDestroyed()).subscribe(() => void history.finish());
    // While there is a step before, going back leads to it: on the spot step, `back` is a STEP
    // event to 'TIME'. The cleanup withdraws the registration before each new view and on destroy,
    // so old steps do not pile up. The first step registers nothing.
    effect((onCleanup) => {
      const toStepBefore = this.view()?.back;
      if (toStepBefore) onCleanup(back.closes(() => this.viewModel.handle(toStepBefore)));
    });
    // Passed as functions, so that the header reads the current view whenever it changes.
    showMobileHeader(
      () => this.view()?.header,
      (event) => this.viewModel.handle(event),
    );
  }
}
