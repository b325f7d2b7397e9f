import { inject, Injectable } from '@angular/core';
import { OrgConnectionId } from '@core/ids/org-ids';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { MessageType } from '@core/messages/message-type.api';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { OnlineFacade } from '@core/requests/online.facade';
import { memoizeSelector } from '@core/store/memoize-selector';
import { StatusArray } from '@core/store/status-array';
import { filter, merge, scan, shareReplay, startWith, Subject, switchMap } from 'rxjs';
import { ConnectionType } from './connection-type';
import { connectionApi, type ConnectionJson } from './connection.api';

/** An account of an outside service that organisers have connected with their event. */
export interface ConnectionModel {
  readonly orgConnectionId: OrgConnectionId;
  /** As in `ConnectionType`, or the name of a service that this version does not know. */
  readonly connectionType: ConnectionType | string;
  readonly name: string;
  /** False if somebody has to connect the account again. */
  readonly isOk: boolean;
}

/** The accounts that an event uses for its calls and videos. Only organisers may read them. */
@Injectable({ providedIn: 'root' })
export class ConnectionService {
  private readonly http = inject(HttpApiCallService);
  private readonly online = inject(OnlineFacade);
  /** The ids of the events whose lists have changed. */
  private readonly changes = new Subject<string>();

  /** Read when somebody subscribes, and again after each change. */
  readonly list = memoizeSelector({ nargs: 1, arg: 'string', limit: 5 }, (orgId: string) =>
    merge(this.online.connectedAt, this.changes.pipe(filter((id) => id === orgId))).pipe(
      switchMap(() => this.http.post(connectionApi.list, { orgId }).pipe(startWith(undefined))),
      scan(({ array, status }, reply) => {
        if (!reply) return new StatusArray(array, status === 'ERROR' ? 'INITIAL' : status);
        return reply.success
          ? new StatusArray(
              reply.connections.map((it) => modelOf(orgId, it)),
              'COMPLETE',
            )
          : new StatusArray(array, 'ERROR');
      }, StatusArray.makeInitial<ConnectionModel>()),
      shareReplay({ bufferSize: 1, refCount: true }),
    ),
  );

  constructor() {
    inject(IncomingMessageService).on(MessageType.CONNECTION_CHANGE, ({ orgId }: { readonly orgId: string }) => this.retryList(orgId));
  }

  retryList(orgId: string): void {
    this.changes.next(orgId);
  }
}

function modelOf(orgId: string, { connectionId, connectionType, name, isOk }: ConnectionJson): ConnectionModel {
  const orgConnectionId = OrgConnectionId.make(orgId, connectionId);
  return { orgConnectionId, connectionType: ConnectionType.fromJsonOr(connectionType, connectionType), name, isOk };
}
