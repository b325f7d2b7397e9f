/*
 * Turns several streams of the app into signals and shows them as small lines of text. The status
 * lines come from five streams combined and formatted by statusLines, while the feature count and
 * the startup tasks have streams of their own and so don't wait for the rest. The component
 * doesn't remove itself: it emits closed and leaves that to whoever attached it.
 */
import { ChangeDetectionStrategy, Component, inject, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { ViewAnalyticsService } from '@core/analytics/view-analytics.service';
import { FeatureService } from '@core/features/feature.service';
import { OnlineFacade } from '@core/requests/online.facade';
import { LoginService } from '@core/session/login.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { SettingsLibRouteService } from '@navigation/screens/settings-lib-route.service';
import { StartupTaskQueueService } from '@navigation/startup/startup-task-queue.service';
import { PhoneService } from '@repositories/phone/phone.service';
import { combineLatest, map } from 'rxjs';
import { statusLines, taskLine } from './status-lines';

/** The technical state of the running app. */
@Component({
  selector: 'mv-debug-panel',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon, MatIconButton],
  template: `
    @for (line of lines(); track $index) {
      <div>{{ line }}</div>
    }
    <div class="features">
      {{ featureCount() }} feature flags enabled
      <button matIconButton type="button" aria-label="Choose features" (click)="$event.stopPropagation(); settings.gotoBetaFeatures()">
        <mat-icon svgIcon="kiv-settings" />
      </button>
      <button matIconButton type="button" aria-label="Disable all features" (click)="$event.stopPropagation(); features.enableAll(false)">
        <mat-icon svgIcon="kiv-delete" />
      </button>
    </div>
    @for (line of tasks(); track $index) {
      <div>{{ line }}</div>
    }
  `,
  styles: `
    :host {
      display: block;
      max-width: 100vw;
      padding: var(--mv-2);
      border-top-right-radius: var(--mv-r-s);
      background: var(--mv-ink);
      color: var(--mv-sheet);
      font-size: 11px;
      line-height: 1.4;
      overflow-wrap: anywhere;
      opacity: 0.85;
      cursor: pointer;
      pointer-events: auto;
    }

    :host-context(.has-tab-bar) {
      margin-bottom: calc(env(safe-area-inset-bottom) + var(--mv-tab-bar));
    }

    .features {
      display: flex;
      align-items: center;
    }

    button {
      --mat-icon-button-state-layer-size: 28px;
      --mat-icon-button-icon-size: 16px;
      --mat-icon-button-icon-color: var(--mv-sheet);

      padding: 6px;
    }
  `,
  host: { '(click)': 'closed.emit()' },
})
export class DebugPanelComponent {
  /**
   * Protected, not private, because the template calls this service and the next one.
   */
  protected readonly features = inject(FeatureService);
  protected readonly settings = inject(SettingsLibRouteService);
  private readonly login = inject(LoginService);
  private readonly time = inject(CurrentTimeFacade);

  /**
   * The host listener emits this for each click that bubbles up to it. The two buttons stop their
   * clicks, so that using them leaves the panel open.
   */
  readonly closed = output();

  /**
   * Nothing comes out until each of the five streams has emitted once, so a single silent one
   * keeps all status lines away. The inject calls work here because field initialisers run in an
   * injection context; in a later callback they would throw.
   */
  private readonly status = combineLatest({
    isOnline: inject(OnlineFacade).isOnline,
    time: this.time.date,
    offset: this.time.offset,
    call: inject(PhoneService).current,
    views: inject(ViewAnalyticsService).debug.pipe(map((views) => views.values())),
  });
  /**
   * isAdmin is asked for at each emission but isn't a source itself, so a change of it shows with
   * the next emission of status. Until the first one the signal is undefined, and the loop in the
   * template draws nothing.
   */
  protected readonly lines = toSignal(this.status.pipe(map((status) => statusLines({ ...status, isAdmin: this.login.isAdmin() }))));
  /**
   * Counts the enabled entries only: three flags with one switched off give 2. Undefined before
   * flagChange first emits, which leaves the number blank.
   */
  protected readonly featureCount = toSignal(
    this.features.flagChange.pipe(map(({ array }) => array.filter(({ isEnabled }) => isEnabled).length)),
  );
  /**
   * Each emission formats the whole history anew. toSignal ends the subscription when the
   * component is destroyed.
   */
  protected readonly tasks = toSignal(inject(StartupTaskQueueService).history.pipe(map((history) => history.map(taskLine))));
}
