/*
 * Combines the event, the ticked contacts and the state of the saving into one view, which is made
 * anew when any of them changes. The eventId in params decides which event is read and, later,
 * changed. On SAVE the ticked people are sent, and after a success the dialog is closed or the
 * page's history finished. The selection is a root service and outlives this view model, so the
 * constructor has to decide whether old ticks are dropped.
 */
import { DestroyRef, inject, Injectable } from '@angular/core';
import { MatDialogRef } from '@angular/material/dialog';
import { LoginService } from '@core/session/login.service';
import { type ActionState, UserAction } from '@core/view-model/user-action';
import { WidgetParams } from '@core/view-model/widget-params';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { HistoryService } from '@navigation/history/history.service';
import { closeMobileHeaderButton, submitMobileHeaderButton } from '@navigation/mobile/mobile-header-button';
import type { MobileHeader } from '@navigation/mobile/show-mobile-header';
import { type EventModel, EventService } from '@repositories/event/event.service';
import { MOST_IN_CALL } from '@repositories/event/meeting-rules';
import { isVideocall } from '@repositories/organization/event-type';
import { formRefusal } from '@ui-kit/error-notification/form-refusal';
import { combineLatest, map, type Observable, switchMap } from 'rxjs';
import { canInvite, meetingRefusal, notOrganiser } from '../shared/meeting-people';
import { InviteSelection } from './invite-selection';

export interface InviteView extends ActionState {
  readonly title: string;
  readonly submitLabel: string;
  /** Account ids of those who take part already. */
  readonly members: readonly string[];
  /** Somebody is ticked. */
  readonly hasChoice: boolean;
  /**
   * Stays true while a save runs; the header's button looks at inProgress as well.
   */
  readonly canSave: boolean;
  readonly header: MobileHeader<InviteEvent>;
}

export interface InviteEvent {
  readonly type: 'SAVE';
}

const title = $localize`:@@agenda_lib.invite.title:Add participants`;
const submitLabel = $localize`:@@save:Save`;
/**
 * INTERPOLATION is the name of the placeholder, which translations refer to, and is not part of
 * the text.
 */
const full = $localize`:@@create_event_lib.participants.full:Maximum of ${MOST_IN_CALL}:INTERPOLATION: participants allowed`;

/** Adds people to a meeting: in a dialog, or on a page of a phone. */
@Injectable()
export class InviteViewModel {
  private readonly accountId = inject(LoginService).accountId();
  private readonly events = inject(EventService);
  private readonly history = inject(HistoryRouteService);
  /** Missing on a phone, where it is a page. */
  private readonly dialog = inject(MatDialogRef, { optional: true });
  private readonly destroyRef = inject(DestroyRef);
  private readonly saving = new UserAction();
  private readonly refused = formRefusal(meetingRefusal);

  readonly params = new WidgetParams<{ readonly eventId: string }>();
  readonly selection = inject(InviteSelection);
  /**
   * Has to stay below params, which this initialiser already uses.
   */
  readonly view: Observable<InviteView> = this.params.select('eventId').pipe(
    switchMap((eventId) => combineLatest([this.events.eventModel(eventId, true), this.selection.entries, this.saving.state])),
    map(([event, { length }, saving]) => {
      // While the event is still undefined there is no message, yet canSave is false.
      const obstacle = event && !event.isSpecialNetwork() ? this.obstacle(event, length) : undefined;
      const canSave = !!event?.isNormal() && !obstacle && length > 0;
      const save = submitMobileHeaderButton(submitLabel, saving.inProgress || !canSave);
      return {
        ...{ title, submitLabel, canSave, hasChoice: length > 0 },
        inProgress: saving.inProgress,
        error: obstacle ?? saving.error,
        members: [...(event?.rsvp.keys() ?? [])],
        header: {
          title,
          leftButtons: [closeMobileHeaderButton()],
          rightButtons: [{ ...save, event: { type: 'SAVE' } }],
          hidesTabBar: true,
        },
      };
    }),
  );

  constructor() {
    // A page to which the user returns keeps its ticks, whereas a dialog starts with none.
    const isBack = !this.dialog && inject(HistoryService).hasReturned;
    if (!isBack) this.selection.reset();
  }

  handle({ type }: InviteEvent): void {
    switch (type) {
      case 'SAVE': {
        const addMembers = this.selection.value.map(({ json }) => json);
        // Handed over as a function, so the request is not sent before unlessBlocked calls it.
        const add = () => this.events.changeMembership(this.params.value.eventId, { addMembers });
        return this.saving.run(() => this.selection.unlessBlocked(add), {
          done: () => this.leave(),
          refused: this.refused,
        });
      }
    }
  }

  private obstacle(event: EventModel, chosen: number): string | undefined {
    if (!event.isNormal() || !canInvite(event, this.accountId)) return notOrganiser;
    // Everybody in rsvp counts, whatever the answer. With a limit of 25, 24 people and 2 ticked
    // make 26 and give the message. With nobody ticked even a full call shows none.
    return isVideocall(event.eventType) && chosen && event.rsvp.size + chosen > MOST_IN_CALL ? full : undefined;
  }

  /**
   * The answer may come after the user has gone elsewhere, and finishing the history then would
   * move them away from another screen.
   */
  private async leave(): Promise<void> {
    if (this.destroyRef.destroyed) return; // the user has left already
    if (this.dialog) this.dialog.close();
    else await this.history.finish();
  }
}
