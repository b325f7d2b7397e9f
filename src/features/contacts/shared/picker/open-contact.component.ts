/*
 * Shows a person as a button or, if there is nothing to open, as a plain block. The account id of
 * the row leads to a profile lookup, and the template compares its result with false, so the
 * button is there while the answer is pending. A click emits no value, as the parent supplied the
 * row.
 */
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { ProfileIdResolverService } from '@repositories/contact/profile-id-resolver.service';
import { PersonComponent } from '@ui-kit/people/person.component';
import { of, switchMap } from 'rxjs';
import type { ContactPickerRow } from './contact-picker.view-model';

/** A contact who can be opened. Somebody without a profile is not a button, and neither is the user. Who is only in the phone is added first. */
@Component({
  selector: 'kiv-contact-picker-open-contact',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PersonComponent],
  template: `
    @if (row().isMyself || hasProfile() === false) {
      <div>
        <mv-person [person]="row().person" [words]="words()">
          @if (hasProfile() === false) {
            <span class="note" i18n="@@contact_lib.picker.no_profile">Has not signed up yet</span>
          }
        </mv-person>
      </div>
    } @else {
      <button type="button" (click)="opened.emit()"><mv-person [person]="row().person" [words]="words()" /></button>
    }
  `,
  styles: `
    @use '../../../../ui-kit/people/person-row';

    :host {
      display: flex;
      flex: 1;
      align-self: stretch;
      min-width: 0;
    }

    button {
      @include person-row.button;
    }

    div {
      display: flex;
      flex: 1;
      min-width: 0;
      padding: var(--mv-2);
    }

    .note {
      color: var(--mv-muted);
      font: var(--mv-caption);
    }
  `,
})
export class OpenContactComponent {
  private readonly profiles = inject(ProfileIdResolverService);

  readonly row = input.required<ContactPickerRow>();
  readonly words = input<readonly string[]>([]);
  readonly opened = output();

  /**
   * A change of row drops the lookup that is still running, so a late answer cannot land on
   * another person. Without an account id the result is true, which keeps people who are only in
   * the phone clickable.
   */
  protected readonly hasProfile = toSignal(
    toObservable(this.row).pipe(switchMap(({ accountId }) => (accountId ? this.profiles.hasProfile(accountId) : of(true)))),
  );
}
