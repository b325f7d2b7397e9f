/*
 * Keeps the user's changes as drafts and sends them together on SAVE. SETTINGS and LOCATION only
 * write to the state; viewOf lays that state over the loaded settings for display, while changesOf
 * turns it into what is sent. The progress of a save is merged into the view, and saved emits once
 * it is done.
 */
import { inject, Injectable } from '@angular/core';
import type { OrgVendorId } from '@core/ids/org-ids';
import type { Absence } from '@core/store/absence';
import { type ActionState, UserAction } from '@core/view-model/user-action';
import { ViewState } from '@core/view-model/view-state';
import { WidgetParams } from '@core/view-model/widget-params';
import type { VendorBoothRosterChanges } from '@repositories/booth-roster/vendor-booth-roster.api';
import { VendorBoothRosterService } from '@repositories/booth-roster/vendor-booth-roster.service';
import { EventType } from '@repositories/organization/event-type';
import { formRefusal } from '@ui-kit/error-notification/form-refusal';
import { combineLatest, map, type Observable, Subject, switchMap } from 'rxjs';
import { RosterDataService } from '../roster/roster-data.service';
import { rosterChanges, type RosterKind } from '../roster/roster-kind';
import { kindOf, type RosterSettingsEvent, type RosterSettingsView, settingsView } from '../roster/roster-settings-view';

export interface BoothSettingsView extends ActionState {
  /** With what the user has changed. */
  readonly settings: RosterSettingsView | Absence;
  /** The user chooses the kind of meetings. */
  readonly hasBothKinds: boolean;
  /**
   * Tells whether there are drafts, not whether they differ: a value set back to the stored one
   * still counts.
   */
  readonly canSave: boolean;
}

export type BoothSettingsEvent =
  RosterSettingsEvent | { readonly type: 'KIND'; readonly eventType: EventType } | { readonly type: 'RETRY' | 'SAVE' };

interface State {
  readonly eventType: EventType;
  /** What the user has changed, by the kind of meetings. */
  readonly drafts: ReadonlyMap<EventType, Partial<RosterKind>>;
  /**
   * Undefined while untouched; null once the user has removed the place, which is a change to be
   * saved.
   */
  readonly mapFeatureId?: string | null;
}

/** What an exhibitor settles for the meetings that are booked with it, on a phone. A desktop has it beside the plan. */
@Injectable()
export class BoothSettingsViewModel {
  private readonly rosters = inject(VendorBoothRosterService);
  private readonly data = inject(RosterDataService);
  private readonly saving = new UserAction();
  private readonly refused = formRefusal();
  private readonly successes = new Subject<void>();
  private readonly state = new ViewState<State>({ eventType: EventType.BOOTH, drafts: new Map() });

  readonly params = new WidgetParams<{ readonly orgVendorId: OrgVendorId }>();
  readonly view: Observable<BoothSettingsView> = this.params.select('orgVendorId').pipe(switchMap((id) => this.viewOf(id)));
  /** Emits when the backend has agreed. */
  readonly saved: Observable<void> = this.successes;

  handle(event: BoothSettingsEvent): void {
    const { orgVendorId } = this.params.value;
    switch (event.type) {
      case 'KIND':
        return this.state.update({ eventType: event.eventType });
      case 'SETTINGS': {
        const { drafts } = this.state.value;
        // Later changes win key by key: {x: 1} followed by {x: 2, y: 3} gives {x: 2, y: 3}. The
        // map is copied, which keeps the other kind's draft and leaves the previous state as it
        // was.
        const draft = { ...drafts.get(event.eventType), ...event.changes };
        return this.state.update({ drafts: new Map([...drafts, [event.eventType, draft]]) });
      }
      case 'LOCATION':
        return this.state.update({ mapFeatureId: event.mapFeatureId });
      case 'RETRY':
        return this.data.reload(orgVendorId);
      case 'SAVE':
        // The state is read when the action runs. Neither outcome clears the drafts, so a refused
        // save leaves the user's input in the form.
        return this.saving.run(() => this.rosters.save(orgVendorId, changesOf(this.state.value)), {
          done: () => this.successes.next(),
          refused: this.refused,
        });
    }
  }

  private viewOf(orgVendorId: OrgVendorId): Observable<BoothSettingsView> {
    return combineLatest([this.data.of(orgVendorId), this.state, this.saving.state]).pipe(
      map(([data, state, saving]): BoothSettingsView => {
        if (typeof data === 'string') return { ...saving, settings: data, hasBothKinds: false, canSave: false };
        const { eventType, hasBothKinds } = kindOf(state.eventType, data);
        const held = settingsView(eventType, data);
        // The default replaces undefined but not null. With A stored, an untouched state shows A,
        // B shows B, and null stays null until the next line turns it into undefined for the view.
        const { mapFeatureId = held.location?.mapFeatureId } = state;
        const location = held.location && { ...held.location, mapFeatureId: mapFeatureId ?? undefined };
        // The order matters: drafts cover the stored values, and the location, worked out above,
        // comes last.
        const settings = { ...held, ...state.drafts.get(eventType), location };
        // Looks at the drafts of both kinds, so a change to the kind that is not on display can be
        // saved too.
        return { ...saving, settings, hasBothKinds, canSave: Object.keys(changesOf(state)).length > 0 };
      }),
    );
  }
}

/**
 * Merges the changes of each kind into one object. Object.assign ignores the false that an
 * untouched location yields, so an empty state gives {} and nothing to save, while a removed place
 * gives {mapFeatureId: null}, which is one change.
 */
function changesOf({ drafts, mapFeatureId }: State): VendorBoothRosterChanges {
  const ofKinds = [...drafts].map(([eventType, draft]) => rosterChanges(eventType, draft));
  return Object.assign({}, ...ofKinds, mapFeatureId !== undefined && { mapFeatureId });
}
