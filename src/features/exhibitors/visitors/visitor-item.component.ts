/*
 * Draws one row from a VisitorView: a large button with the person and the times, and next to it
 * the contact buttons. It holds no state of its own and loads nothing; the list passes in the
 * visitor and the time to count from. Clicks from both parts leave through the same output, so the
 * parent handles a single kind of action.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { LocaleService } from '@core/locale/locale.service';
import type { ReferenceDate } from '@core/time/reference-date';
import { formatTimespan, TimespanFormat } from '@core/time/timespan';
import { CardHoverDirective } from '@features/participants/shared/card/card-hover.directive';
import { ContactButtonsComponent } from '@features/participants/shared/contact/contact-buttons.component';
import type { StaffAction } from '@features/participants/shared/contact/staff-item';
import { PersonComponent } from '@ui-kit/people/person.component';
import { TimeAgoPipe } from '@ui-kit/time-ago/time-ago.pipe';
import type { VisitorView } from './visitors-view';

/** A visitor of an exhibitor's page, when they were there, and how long. */
@Component({
  selector: 'kiv-vendor-visitor-lib-current-visitor-item',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CardHoverDirective, ContactButtonsComponent, PersonComponent, TimeAgoPipe],
  template: `
    @let visitor = view();
    <button
      type="button"
      kivProfileOverlayLibCardHover
      [cardOrgProfileId]="visitor.orgProfileId"
      (click)="action.emit({ type: 'OPEN', orgProfileId: visitor.orgProfileId })"
    >
      <mv-person [person]="visitor.person">
        @if (visitor.isNow) {
          <span class="now" i18n="@@vendor_visitor_lib.visitor.now">Here now</span>
        } @else {
          <span class="seen">{{ visitor.lastSeen | timeAgo: now() }}</span>
        }
        @if (duration(); as time) {
          <span class="seen">
            · <ng-container i18n="@@vendor_visitor_lib.visitor.duration">{{ time }} in total</ng-container></span
          >
        }
      </mv-person>
    </button>
    <kiv-participant-lib-contact-buttons
      [name]="visitor.person?.fullName"
      [buttons]="visitor.buttons"
      [isCompact]="true"
      (action)="action.emit($event)"
    />
  `,
  styles: `
    @use '../../../ui-kit/people/person-row';

    :host {
      @include person-row.row;
      border-bottom: 0;
    }

    button {
      @include person-row.button;
    }

    .now,
    .seen {
      color: var(--mv-muted);
      font: var(--mv-caption);
    }

    .now {
      color: var(--mv-success);

      &::before {
        content: '';
        display: inline-block;
        width: 8px;
        height: 8px;
        margin-inline-end: 6px;
        border-radius: 50%;
        background: currentcolor;
      }
    }
  `,
})
export class VisitorItemComponent {
  /**
   * Its person is absent while the profile loads. The row is then still drawn and can be opened,
   * because the click needs only orgProfileId, but it has no name to give to the contact buttons.
   */
  readonly view = input.required<VisitorView>();
  /**
   * The moment that the time since the last visit is counted from. It comes from the view that
   * also decided isNow, so the rows of a list agree on the time.
   */
  readonly now = input.required<ReferenceDate>();
  readonly action = output<StaffAction>();

  /**
   * Read once when the row is created, so the duration keeps that language for as long as the row
   * exists.
   */
  private readonly language = inject(LocaleService).acceptLanguage();
  /** Empty below a minute. */
  protected readonly duration = computed(() => formatTimespan(this.view().totalDuration, TimespanFormat.DAYS_HOURS_MINUTES, this.language));
}
