import { inject, Injectable } from '@angular/core';
import { distinctUntilChanged, map, type Observable } from 'rxjs';
import { MessageType } from '@core/messages/message-type.api';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { StatusArray } from '@core/store/status-array';
import { FlagSet } from '@core/values/flag-set';
import { OwnRecord } from '../account/own-record';
import { filofaxApi, type FilofaxChange, type FilofaxJson, type Pins } from './filofax.api';

/** The ids of the user's own events, agencies, groups and calendar entries, and what is pinned. */
@Injectable({ providedIn: 'root' })
export class FilofaxService {
  private readonly http = inject(HttpApiCallService);
  private readonly own = new OwnRecord(
    'filofax',
    () => this.http.post(filofaxApi.read, {}),
    (json): FilofaxJson => json,
    MessageType.FILOFAX_CHANGE,
  );

  readonly organizations = this.ids('organizations');
  /** Meetings and other entries of the calendar. */
  readonly events = this.ids('events');
  readonly pinnedOrgIdSet = this.pins('pinnedOrganizations');
  readonly pinnedAgencyIdSet = this.pins('pinnedAgencies');

  agencies(): Observable<StatusArray<string>> {
    return this.ids('agencies');
  }

  groups(): Observable<StatusArray<string>> {
    return this.ids('groups');
  }

  /** Keeps waiting during an outage; undefined when the backend refuses. */
  known(): Promise<FilofaxJson | undefined> {
    return this.own.known();
  }

  /** For a retry by the user, without the delay. */
  reload(): void {
    this.own.reload();
  }

  /** Pins or unpins events or agencies. The request is sent even without subscribers. */
  update(change: FilofaxChange) {
    const isPinned = (pinned: readonly string[], { add = [], remove = [] }: Pins = {}) =>
      add.every((id) => pinned.includes(id)) && !remove.some((id) => pinned.includes(id));
    return this.own.change(
      () => this.http.post(filofaxApi.update, change, this.own.name),
      (now) => isPinned(now.pinnedOrganizations, change.organizations) && isPinned(now.pinnedAgencies, change.agencies),
    );
  }

  private ids(name: keyof FilofaxJson): Observable<StatusArray<string>> {
    return this.own.state.pipe(
      map(({ status, model }) => new StatusArray(model?.[name] ?? [], status)),
      distinctUntilChanged((a, b) => a.status === b.status && a.array.join() === b.array.join()),
    );
  }

  private pins(name: keyof FilofaxJson): Observable<FlagSet> {
    return this.own.state.pipe(
      map(({ model }) => FlagSet.fromArray(model?.[name] ?? [])),
      distinctUntilChanged((a, b) => a.equals(b)),
    );
  }
}
