import { Injectable } from '@angular/core';
import type { OrgEventId } from '@core/ids/org-ids';
import { ViewState } from '@core/view-model/view-state';
import type { Observable } from 'rxjs';

export type NowLiveTab = 'NOW' | 'UPCOMING' | 'HIGHLIGHTS';

/** A row of the programme's list, and how many of its pixels are scrolled out at the top. */
export interface ProgramListPlace {
  readonly rowId: string;
  readonly offset: number;
}

/** Remembers the scroll positions of the session lists. */
@Injectable({ providedIn: 'root' })
export class LectureListFacade {
  private readonly state = new ViewState<{ readonly opened?: OrgEventId; readonly tab: NowLiveTab }>({ tab: 'NOW' });

  /** By event. */
  readonly places = new Map<string, ProgramListPlace>();
  /** The session that was last opened from a list. */
  readonly scrollPosition: Observable<OrgEventId | undefined> = this.state.select('opened');
  readonly selectedTab: Observable<NowLiveTab> = this.state.select('tab');

  updateScrollPosition(orgEventId: OrgEventId): void {
    this.state.update({ opened: orgEventId });
  }

  resetScrollPosition(): void {
    this.state.update({ opened: undefined });
  }

  setProgramNowLiveTab(tab: NowLiveTab): void {
    this.state.update({ tab });
  }
}
