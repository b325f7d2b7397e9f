/*
 * Keeps the official, submitted and common values of an event in three control groups and turns
 * them into what the backend takes. show() must come first for a stored event, because settle()
 * and changes() both compare with what it remembered. A new event needs only the constructor and
 * creation().
 */
import { FormGroup } from '@angular/forms';
import type { TranslatedText } from '@core/locale/translated-text.api';
import type { AgencyEventChanges, AgencyEventCreation } from '@repositories/agency-event/agency-event.api';
import { groupOf } from '../../../card/stored-values';
import { type Version, VersionedForm } from '../../../card/versioned-form';
import { changesOf, creationOf, type EventContent, type EventFormValue, initialValue, newValue } from './event-form-model';

/** The form of an agency's event. It knows what is stored. */
export class EventForm extends VersionedForm<EventFormValue, ReturnType<typeof controlsOf>> {
  private stored?: EventContent;

  constructor(accountId?: string) {
    const shown = newValue(accountId);
    super(new FormGroup(controlsOf(shown)), shown);
    // Angular does not run a validator when it is added, so each name is checked again at once. A
    // name of spaces only counts as empty.
    for (const version of ['official', 'submitted'] as const) {
      const { name } = this.group.controls[version].controls;
      name.addValidators(({ value }) => ((value as TranslatedText).trim().isEmpty() ? { isNameEmpty: true } : null));
      name.updateValueAndValidity();
    }
  }

  show(event: EventContent): void {
    this.stored = event;
    this.take(initialValue(event));
  }

  settle(version: Version): void {
    // Uses the event of the latest show(), so the saved state has to arrive there first.
    this.takeSaved(version, initialValue(this.stored!));
  }

  changes(version: Version): AgencyEventChanges {
    return changesOf(this.stored!, this.value, version);
  }

  creation(): AgencyEventCreation {
    return creationOf(this.value);
  }
}

function controlsOf({ official, submitted, common }: EventFormValue) {
  return { official: groupOf(official), submitted: groupOf(submitted), common: groupOf(common) };
}
