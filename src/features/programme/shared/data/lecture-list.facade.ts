import { Injectable } from '@angular/core';
import type { OrgEventId } from '@core/ids/org-ids';
import { BehaviorSubject, Observable } from 'rxjs';

export type NowLiveTab = 'NOW' | 'UPCOMING' | 'HIGHLIGHTS';

/** A row of the programme's list, and the pixels of it that are above the window. */
export interface ListPlace {
  readonly rowId: string;
  readonly offset: number;
}

/** Where the user has left the lists of sessions. */
@Injectable({ providedIn: 'root' })
export class LectureListFacade {
  private readonly opened = new BehaviorSubject<OrgEventId | undefined>(undefined);
  private readonly tab = new BehaviorSubject<NowLiveTab>('NOW');

  /** By event. */
  readonly places = new Map<string, ListPlace>();
  /** The session that was last opened from a list. */
  readonly scrollPosition: Observable<OrgEventId | undefined> = this.opened;
  readonly selectedTab: Observable<NowLiveTab> = this.tab;

  updateScrollPosition(orgEventId: OrgEventId): void {
    this.opened.next(orgEventId);
  }

  resetScrollPosition(): void {
    this.opened.next(undefined);
  }

  setProgramNowLiveTab(tab: NowLiveTab): void {
    this.tab.next(tab);
  }
}
