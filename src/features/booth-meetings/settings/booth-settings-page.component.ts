/*
 * Shows an exhibitor's meeting settings as a form page on a phone, with the save button in the
 * mobile header. The exhibitor's id comes from the screen's params and goes to the view model,
 * whose view feeds the template, the header and the unsaved mark on the host. Controls and header
 * send their events back to its handle method. When a save succeeds, saved emits and the page is
 * left through the history service.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { OrgVendorId } from '@core/ids/org-ids';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { submitMobileHeaderButton } from '@navigation/mobile/mobile-header-button';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { editEventBoothScreens } from '@navigation/screens/edit-event-booth-lib-route.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { EventType } from '@repositories/organization/event-type';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { ButtonToggleModule } from '@ui-kit/material/button-toggle';
import { RosterSettingsComponent } from '../roster/roster-settings.component';
import { type BoothSettingsEvent, BoothSettingsViewModel } from './booth-settings.view-model';

/**
 * The page provides its own view model, so drafts last no longer than the page. The form and its
 * error note appear only with loaded settings; otherwise the switch explains the absence, and its
 * default case takes each one other than LOADING and FAILED.
 */
@Component({
  selector: 'kiv-edit-event-booth-lib-partner-meetings-settings',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ButtonToggleModule, LoadErrorComponent, RosterSettingsComponent],
  providers: [BoothSettingsViewModel],
  template: `
    @if (view(); as view) {
      @if (settings(); as settings) {
        @if (view.hasBothKinds) {
          <mat-button-toggle-group
            aria-label="Kind of meeting"
            i18n-aria-label="@@vendor_visitor_lib.meeting_request.kind"
            [value]="settings.eventType"
            (change)="viewModel.handle({ type: 'KIND', eventType: $event.value })"
          >
            <mat-button-toggle [value]="EventType.BOOTH" i18n="@@vendor_visitor_lib.meeting_request.kind.meeting"
              >Meeting</mat-button-toggle
            >
            <mat-button-toggle [value]="EventType.PHONE_BOOTH" i18n="@@vendor_visitor_lib.meeting_request.kind.video_call"
              >Video call</mat-button-toggle
            >
          </mat-button-toggle-group>
        }
        <kiv-edit-event-booth-lib-roster-settings [view]="settings" (action)="viewModel.handle($event)" />
        @if (view.error) {
          <p class="mv-error-note" role="alert">{{ view.error }}</p>
        }
      } @else {
        @switch (view.settings) {
          @case ('LOADING') {
            <div class="mv-bone"></div>
          }
          @case ('FAILED') {
            <mv-load-error (retry)="viewModel.handle({ type: 'RETRY' })" i18n="@@edit_event_booth_lib.settings.failed"
              >The settings could not be loaded.</mv-load-error
            >
          }
          @default {
            <p class="mv-error-note" i18n="@@edit_event_booth_lib.settings.forbidden">Only the exhibitor can change these settings.</p>
          }
        }
      }
    }
  `,
  host: { '[class.mv-unsaved]': 'view()?.canSave' },
  styleUrls: ['../../../navigation/mobile/form-page.scss', './booth-settings-page.component.scss'],
})
export class BoothSettingsPageComponent {
  private readonly history = inject(HistoryRouteService);

  /**
   * Templates reach only members of the class, so the enum needs one.
   */
  protected readonly EventType = EventType;
  protected readonly viewModel = inject(BoothSettingsViewModel);
  /**
   * Undefined until the first view arrives; the template then renders nothing and there is nothing
   * to save.
   */
  protected readonly view = toSignal(this.viewModel.view);
  protected readonly settings = computed(() => {
    const settings = this.view()?.settings;
    return typeof settings === 'string' ? undefined : settings;
  });

  constructor() {
    const { orgId, vendorId } = injectScreen(editEventBoothScreens.settings).params;
    // The view field has already subscribed by now; this call is what gives it an exhibitor to
    // load.
    this.viewModel.params.set({ orgVendorId: OrgVendorId.make(orgId, vendorId) });
    // takeUntilDestroyed without an argument needs an injection context, so this has to stay in
    // the constructor.
    this.viewModel.saved.pipe(takeUntilDestroyed()).subscribe(() => void this.history.finish());
    // The header is described by a function because canSave changes with the drafts and has no
    // value yet at this point. Before the first view, !undefined is true, the same as with nothing
    // to save.
    showMobileHeader<BoothSettingsEvent>(
      () => ({
        title: $localize`:@@edit_event_booth_lib.settings:Settings`,
        showGoBackButton: true,
        rightButtons: [{ ...submitMobileHeaderButton($localize`:@@save:Save`, !this.view()?.canSave), event: { type: 'SAVE' } }],
        hidesTabBar: true,
      }),
      (event) => this.viewModel.handle(event),
    );
  }
}
