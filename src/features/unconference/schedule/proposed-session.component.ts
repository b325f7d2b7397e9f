import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import type { OrgProfileId } from '@core/ids/org-ids';
import { isSameArray } from '@core/values/same-array';
import { type OrgProfileProjection, OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { switchMap } from 'rxjs';
import { CreatorComponent } from '../shared/creator.component';
import { MemberPhotosComponent } from '../shared/member-photos.component';
import { SessionTileComponent } from '../shared/session-tile.component';
import type { ProposedSession, ProposedSessionEvent } from './schedule.view-model';

/** A proposed session on its page. Its people are read when it is drawn. Without a session, a loading skeleton. */
@Component({
  selector: 'kiv-unconference-lib-schedule-wall-tile',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CreatorComponent, MatButton, MatIcon, MemberPhotosComponent, SessionTileComponent, TagComponent],
  templateUrl: './proposed-session.component.html',
  styleUrl: './proposed-session.component.scss',
})
export class ProposedSessionComponent {
  private readonly profiles = inject(OrgProfileService);

  readonly session = input<ProposedSession>();
  readonly action = output<ProposedSessionEvent>();

  private readonly ids = computed(() => [...(this.session()?.speakers ?? []), ...(this.session()?.attendees ?? [])], {
    equal: isSameArray,
  });
  private readonly people = toSignal(toObservable(this.ids).pipe(switchMap((ids) => this.profiles.orgProfileProjectionMap(ids, true))), {
    initialValue: new Map<OrgProfileId, OrgProfileProjection>(),
  });
  protected readonly speakers = computed(() => this.known(this.session()?.speakers));
  protected readonly attendees = computed(() => this.known(this.session()?.attendees));

  private known(ids: readonly OrgProfileId[] = []): readonly OrgProfileProjection[] {
    return ids.flatMap((id) => {
      const person = this.people().get(id);
      return person?.isNormal() ? person : [];
    });
  }
}
