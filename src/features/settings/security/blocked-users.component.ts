/*
 * Lists the people a user has blocked, with a button to unblock each of them. The template reads
 * the view model's stream as a signal and sends events back through handle; a row carries its own
 * event, so the component need not know whether an account or a profile is behind it.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { PersonComponent } from '@ui-kit/people/person.component';
import { BlockedUsersViewModel } from './blocked-users.view-model';

/**
 * The order of the branches matters. A list with entries comes first, then an empty one, which is
 * still truthy and so means nobody is blocked. The error shows only if there is no list, so a
 * failure does not hide people already loaded. What remains is loading, shown as a person without
 * data.
 */
@Component({
  selector: 'kiv-settings-lib-blocked-users',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [LoadErrorComponent, MatButton, PersonComponent],
  providers: [BlockedUsersViewModel],
  template: `
    <section>
      <h2 i18n="@@settings_lib.settings.security_prefs.blocked">Blocked people</h2>
      @let people = view()?.people;
      @if (people?.length) {
        <ul>
          @for (it of people; track it.id) {
            <li class="row">
              <mv-person [person]="it.person" />
              <button
                matButton="outlined"
                type="button"
                [attr.aria-busy]="view()?.inProgress?.includes(it.id)"
                [attr.aria-label]="unblock(it.person?.fullName)"
                (click)="viewModel.handle(it.event)"
              >
                <ng-container i18n="@@settings_lib.settings.security_prefs.unblock">Unblock</ng-container>
              </button>
            </li>
          }
        </ul>
      } @else if (people) {
        <p class="hint" i18n="@@settings_lib.settings.security_prefs.nobody_blocked">
          You have not blocked anyone. People you block can no longer write to you.
        </p>
      } @else if (view()?.hasFailed) {
        <mv-load-error (retry)="viewModel.handle({ type: 'RETRY' })">
          <ng-container i18n="@@settings_lib.settings.security_prefs.blocked_failed">The blocked people could not be loaded.</ng-container>
        </mv-load-error>
      } @else {
        <mv-person />
      }
    </section>
  `,
  styleUrl: '../settings-page.scss',
})
export class BlockedUsersComponent {
  protected readonly viewModel = inject(BlockedUsersViewModel);
  /**
   * Undefined until the first view arrives, hence the question marks in the template.
   */
  protected readonly view = toSignal(this.viewModel.view);

  /**
   * The visible label is the same in all rows, so the spoken one adds the name. It is left blank
   * while the person loads.
   */
  protected unblock(name = ''): string {
    return $localize`:@@settings_lib.settings.security_prefs.unblock_person:Unblock ${name}:name:`;
  }
}
