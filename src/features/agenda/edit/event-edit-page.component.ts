import { ChangeDetectionStrategy, Component, inject, viewChild } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { closeMobileHeaderButton, submitMobileHeaderButton } from '@navigation/mobile/mobile-header-button';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { agendaScreens } from '@navigation/screens/agenda-lib-route.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { EventEditComponent } from './event-edit.component';
import { EventEditViewModel } from './event-edit.view-model';

/** Changes a meeting on a phone. */
@Component({
  selector: 'kiv-agenda-lib-mobile-event-detail-edit',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [EventEditComponent],
  providers: [EventEditViewModel],
  template: `
    @if (view(); as view) {
      <kiv-agenda-lib-event-detail-edit [view]="view" (action)="viewModel.handle($event)" />
      @if (view.error) {
        <p class="mv-error-note" role="alert">{{ view.error }}</p>
      }
    }
  `,
  styleUrl: '../../../navigation/mobile/form-page.scss',
})
export class EventEditPageComponent {
  protected readonly viewModel = inject(EventEditViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  private readonly form = viewChild(EventEditComponent);

  constructor() {
    const history = inject(HistoryRouteService);
    this.viewModel.params.set(injectScreen(agendaScreens.edit).params);
    this.viewModel.saved.pipe(takeUntilDestroyed()).subscribe(() => void history.finish());
    showMobileHeader(
      () => {
        const { title, createdBy: subtitle, submitLabel = '', photo } = this.view() ?? {};
        const save = submitMobileHeaderButton(submitLabel, !this.form()?.canSave());
        return {
          title,
          subtitle,
          photo,
          leftButtons: [closeMobileHeaderButton()],
          rightButtons: [{ ...save, event: 'SAVE' }],
          hidesTabBar: true,
        };
      },
      () => this.form()?.save(),
    );
  }
}
