/*
 * Draws the settings of one kind of meeting and reports every change at once, without keeping a
 * copy. Values come in through the view, and each control sends an action that holds just the
 * field it has changed. The new value shows up as settled only when the parent passes a new view.
 * The default location goes out as an action of its own, because it is not part of the settings of
 * a kind.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { FormsModule, type NgModel } from '@angular/forms';
import { MatOption, MatSelect } from '@angular/material/select';
import type { TranslatedText } from '@core/locale/translated-text.api';
import { EventType } from '@repositories/organization/event-type';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { SlideToggleModule } from '@ui-kit/material/slide-toggle';
import { TranslatedTextareaComponent } from '@ui-kit/translated-text/translated-text-inputs';
import type { RosterKind } from './roster-kind';
import type { RosterSettingsEvent, RosterSettingsView } from './roster-settings-view';

/** What an exhibitor decides for all meetings of one kind. */
@Component({
  selector: 'kiv-edit-event-booth-lib-roster-settings',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FormFieldModule, FormsModule, MatOption, MatSelect, SlideToggleModule, TranslatedTextareaComponent],
  template: `
    @let view = this.view();
    <h2>
      @if (view.eventType === EventType.BOOTH) {
        <ng-container i18n="@@edit_event_booth_lib.settings.title">Settings for meetings</ng-container>
      } @else {
        <ng-container i18n="@@edit_event_booth_lib.settings.title_phone">Settings for video calls</ng-container>
      }
    </h2>
    @if (view.location; as location) {
      <mat-form-field>
        <mat-label i18n="@@edit_event_booth_lib.settings.location">Default location</mat-label>
        <mat-select
          [value]="location.mapFeatureId ?? ''"
          (selectionChange)="action.emit({ type: 'LOCATION', mapFeatureId: $event.value || null })"
        >
          <mat-option value="" i18n="@@edit_event_booth_lib.settings.no_location">None</mat-option>
          @for (place of location.options; track place.orgMapFeatureId) {
            <mat-option [value]="place.orgMapFeatureId.mapFeatureId">{{ place.name || place.booth }}</mat-option>
          }
        </mat-select>
      </mat-form-field>
    }
    @if (view.showAutoConfirm) {
      <mat-slide-toggle [checked]="view.autoConfirm" (change)="change({ autoConfirm: $event.checked })">
        <ng-container i18n="@@edit_event_booth_lib.settings.auto_confirm">Confirm bookings automatically</ng-container>
      </mat-slide-toggle>
    }
    <kiv-i18n-lib-translated-textarea
      #question="ngModel"
      label="Question for visitors"
      i18n-label="@@edit_event_booth_lib.settings.question"
      [maxlength]="600"
      [minRows]="2"
      [locales]="view.locales"
      [ngModel]="view.question"
      (edited)="changeQuestion(question, $event)"
    />
    @if (view.question.isEmpty() && view.eventQuestion) {
      <p i18n="@@edit_event_booth_lib.settings.event_question">Without one, visitors are asked: “{{ view.eventQuestion }}”</p>
    }
    @if (view.showIsAnswerRequired && (!view.question.isEmpty() || view.eventQuestion)) {
      <mat-slide-toggle [checked]="view.isAnswerRequired" (change)="change({ isAnswerRequired: $event.checked })">
        <ng-container i18n="@@edit_event_booth_lib.settings.answer_required">Visitors must answer the question</ng-container>
      </mat-slide-toggle>
    }
  `,
  styles: `
    :host {
      display: grid;
      align-content: start;
      gap: var(--mv-4);
    }

    h2 {
      margin: 0;
      color: var(--mv-ink);
      font: var(--mv-title-s);
    }

    p {
      margin: 0;
      color: var(--mv-muted);
      font: var(--mv-caption);
    }
  `,
})
export class RosterSettingsComponent {
  /**
   * Decides which controls exist. settingsView gives a location only for booth meetings with at
   * least two places, so the select is missing otherwise. The toggle for a required answer also
   * needs a question, be it the exhibitor's or the event's; without either there is nothing to
   * answer.
   */
  readonly view = input.required<RosterSettingsView>();
  /**
   * For LOCATION a falsy selection is sent as null, so a listener gets either an id or null.
   */
  readonly action = output<RosterSettingsEvent>();

  /**
   * Needed by the template, which compares the view's kind with it to choose the heading.
   */
  protected readonly EventType = EventType;

  /** Whether it is saved is up to the frame around these settings. */
  protected changeQuestion({ control }: NgModel, question: TranslatedText): void {
    // Comes before the action because emit calls its listeners synchronously: they already find
    // the control pristine.
    control.markAsPristine();
    this.change({ question });
  }

  /**
   * Takes the kind from the view at the moment of the change, so it matches the settings on
   * display. Switching off the required answer of a video call sends PHONE_BOOTH with {
   * isAnswerRequired: false }, which rosterChanges would turn into { isPhoneAnswerRequired: false
   * }.
   */
  protected change(changes: Partial<RosterKind>): void {
    this.action.emit({ type: 'SETTINGS', eventType: this.view().eventType, changes });
  }
}
