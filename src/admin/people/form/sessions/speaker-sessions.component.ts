/*
 * Lets a form hold a set of session ids and shows them as cards, with a select to assign further
 * sessions and a button to create one. The ids live in the inherited accessor, whose chosen(),
 * add() and remove() serve the template. From there they go with the event into the view model,
 * and its view comes back as the signal that the template draws. A card therefore appears or goes
 * because the set has changed, not because a handler touches the list.
 */
import { ChangeDetectionStrategy, Component, forwardRef, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import type { OrgEventId } from '@core/ids/org-ids';
import { EventCardComponent } from '@features/agenda/shared/event-card.component';
import { PagedSelectComponent } from '@ui-kit/controls/paged-select/paged-select.component';
import { SetAccessor } from '@ui-kit/controls/paged-select/set-accessor';
import type { EventSource } from '../../../frame/console-page';
import { LectureFormDialogService } from '../../../lectures/form/lecture-form-dialog.service';
import { SpeakerSessionsViewModel } from './speaker-sessions.view-model';

/** A form control for the sessions in which somebody speaks. */
@Component({
  selector: 'kiv-org-admin-people-lib-subform-lectures',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [EventCardComponent, MatButton, MatIcon, PagedSelectComponent],
  providers: [
    SpeakerSessionsViewModel,
    { provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => SpeakerSessionsComponent), multi: true },
  ],
  template: `
    @if (view(); as view) {
      @if (view.cards.length) {
        <ul>
          @for (card of view.cards; track card.orgEventId) {
            <li>
              <kiv-event-lib-event-card
                [showDeleteButton]="true"
                [event]="card.event"
                [timezone]="event().timezone"
                [formatBadge]="card.format"
                [formatBadgeColor]="card.formatColor"
                [location]="card.room"
                [photos]="card.photos"
                (cardClick)="open(card.orgEventId)"
                (deleteClick)="remove(card.orgEventId)"
              />
            </li>
          }
        </ul>
      }
      <mv-paged-select [source]="view.others" [chosen]="none" (add)="add($event)">
        <ng-container i18n="@@org_admin.person_form.assign_session">Assign existing session to speaker</ng-container>
      </mv-paged-select>
      <button matButton="outlined" type="button" [attr.aria-busy]="view.isCreating" (click)="create()">
        <mat-icon svgIcon="kiv-plus" />
        <ng-container i18n="@@org_admin.person_form.create_session">Create new session for speaker</ng-container>
      </button>
      @if (view.error; as error) {
        <p class="mv-error-note" role="alert">{{ error }}</p>
      }
    } @else {
      <div class="mv-bone"></div>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--mv-4);
    }

    ul {
      margin: 0;
      padding: 0;
      border: 1px solid var(--mv-line);
      border-radius: var(--mv-r-l);
      list-style: none;
    }

    li + li {
      border-top: 1px solid var(--mv-line);
    }

    button {
      justify-self: start;
    }
  `,
})
export class SpeakerSessionsComponent extends SetAccessor<OrgEventId> {
  /**
   * Gives the cards their timezone, and the view model the organisation whose sessions, rooms and
   * formats it lists.
   */
  readonly event = input.required<EventSource>();
  /** The name of the speaker, for a new session. */
  readonly speaker = input.required<string>();

  /**
   * Provided by this component, so each instance of the control has its own parameters and its own
   * creation in progress.
   */
  private readonly viewModel = inject(SpeakerSessionsViewModel);
  private readonly forms = inject(LectureFormDialogService);
  /**
   * Undefined until the view model has emitted for the first time; the template shows its
   * placeholder until then.
   */
  protected readonly view = toSignal(this.viewModel.view);
  /** The chosen sessions show as cards, not in the field. */
  protected readonly none: readonly OrgEventId[] = [];

  /**
   * The parameters are bound as a function because the required input event() has no value yet in
   * the constructor, and reading it here would throw. The function reads chosen() as well, so both
   * the event and the current choice reach the view model.
   */
  constructor() {
    super();
    this.viewModel.params.bind(() => ({ event: this.event(), assigned: this.chosen() }));
  }

  protected open({ orgId, eventId }: OrgEventId): void {
    this.forms.open(orgId, eventId);
  }

  /**
   * The speaker's name is read at the click, so a name typed just before counts. The new id goes
   * through add(), like one picked in the select, and its card shows once the event's session list
   * has it too.
   */
  protected create(): void {
    this.viewModel.create(this.speaker(), (id) => this.add(id));
  }
}
