/*
 * Lists the people of a session under one heading for each role. Clicks on a person are passed
 * through unchanged from the item to the parent, which decides what to open.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { SpeakerRole } from '@repositories/lecture/read-lecture';
import { SpeakerItemComponent } from './speaker-item.component';
import type { SpeakerClickEvent, SpeakerRoleSection } from './speaker-items';

/** Those who speak in a session, and those who moderate it. */
@Component({
  selector: 'kiv-lecture-participant-lib-speaker-role-list',
  imports: [SpeakerItemComponent],
  template: `
    @for (section of speakRoleList(); track section.role) {
      <section>
        <h2>{{ heading(section) }}</h2>
        <ul>
          @for (speaker of section.speakers; track speaker.orgProfileId) {
            <li><kiv-lecture-participant-lib-speaker-item [speaker]="speaker" (action)="action.emit($event)" /></li>
          }
        </ul>
      </section>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--mv-4);
    }

    h2 {
      color: var(--mv-ink);
      font: var(--mv-title-s);
    }

    ul {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(min(15rem, 100%), 1fr));
      gap: 0 var(--mv-5);
      margin: var(--mv-1) 0 0;
      padding: 0;
      list-style: none;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SpeakerRoleListComponent {
  /**
   * Sections are tracked by role and people by profile id, so a role should occur once in the list
   * and a person once in a section. The order is taken as given.
   */
  readonly speakRoleList = input.required<readonly SpeakerRoleSection[]>();
  readonly action = output<SpeakerClickEvent>();

  /**
   * The moderators' heading is the same for one or several. For the others the number decides: 1
   * gives the singular, 2 the plural.
   */
  protected heading({ role, speakers: { length } }: SpeakerRoleSection): string {
    // The ids between the @@ and the colon link these texts to their translations, so they must
    // stay when the wording changes.
    if (role === SpeakerRole.MODERATOR) return $localize`:@@lecture_participant_lib.role.moderators:Moderation`;
    return length > 1
      ? $localize`:@@lecture_participant_lib.role.speakers:Speakers`
      : $localize`:@@lecture_participant_lib.role.speaker:Speaker`;
  }
}
