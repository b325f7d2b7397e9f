import { inject, Injectable } from '@angular/core';
import { NewRecord } from '@core/forms/new-record';
import { OrgInviteId } from '@core/ids/org-ids';
import { Locale } from '@core/locale/locale.api';
import { log } from '@core/log/logger';
import type { ById, Reply } from '@core/requests/call';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { connectionFailed } from '@core/requests/outage';
import { CLOCK_TOLERANCE, Once } from '@core/requests/once';
import { entityService, type ModelOf } from '@core/store/entity-service';
import { followMutation, type Mutation } from '@core/store/mutation';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { SECOND } from '@core/time/time-units';
import type { StringEnum } from '@core/values/string-enum';
import { searchText } from '@core/values/search-text';
import {
  distinctUntilChanged,
  expand,
  filter,
  first,
  map,
  type Observable,
  of,
  repeat,
  scan,
  startWith,
  Subject,
  switchMap,
  timer,
} from 'rxjs';
import { type GridPage, gridPage } from '../grid/grid-page';
import type { GridSelection } from '../grid/grid-selection.api';
import { firstPage, type GridFilter, type GridState } from '../grid/grid-state.api';
import { selectedIds } from '../grid/selected-ids';
import { Course } from '../organization/course';
import {
  inviteApi,
  InviteBounceSubType,
  InviteBounceType,
  type InviteErrorJson,
  type InviteFields,
  type InviteJson,
  InviteQueueOperation,
  type InviteQueueStatusJson,
  OrgInviteStatus,
} from './invite.api';

/** The pause between two reads of the queue, and while it works. */
const [AT_REST, AT_WORK] = [10 * SECOND, 2 * SECOND];

export type OrgInviteError =
  | { readonly errorType: 'SEND_ERROR'; readonly exceptionType: string; readonly message: string }
  | {
      readonly errorType: 'BOUNCE_ERROR';
      readonly bounceType: InviteBounceType;
      readonly bounceSubType: InviteBounceSubType;
      readonly diagnosticCode?: string;
    };

/** What the backend does with the invitations of an event at present. */
export interface InviteQueueStatus {
  readonly pendingOperation: InviteQueueOperation;
  readonly stats: { readonly isRunning: boolean; readonly lastError?: string };
}

const notListedYet = $localize`:@@org_admin.invite.not_listed_yet:The invitation is not on the list yet, so your changes are not saved. Please try again in a few moments.`;

/** The people whom organisers invite to an event by e-mail. */
@Injectable({ providedIn: 'root' })
export class InviteService extends entityService({
  name: 'invite',
  id: OrgInviteId,
  api: inviteApi,
  empty: {
    ...{ inviteId: '', email: '', firstName: '', lastName: '', status: 'ERROR', course: 'HYBRID', isVip: false, isCheckedIn: false },
    ...{ tickets: [], lectures: [], vendors: [], extVendors: [], vendorAdmin: [] },
  },
  model: (json, orgInviteId) => {
    const { firstName, lastName, email } = json;
    return {
      orgInviteId,
      ...{ email, firstName, lastName },
      personalCode: json.personalCode || undefined,
      locale: Locale.fromJson(json.locale),
      jobTitle: json.jobTitle ?? '',
      companyName: json.companyName ?? '',
      location: json.location ?? '',
      website: json.website ?? '',
      ticket: json.ticket || undefined,
      tickets: json.tickets,
      category: json.category || undefined,
      status: known(OrgInviteStatus, 'status', json.status),
      course: known(Course, 'course', json.course),
      extId: json.extId || undefined,
      extUserId: json.extUserId || undefined,
      lectures: json.lectures,
      vendors: json.vendors,
      extVendors: json.extVendors,
      vendorAdmin: json.vendorAdmin,
      isVip: json.isVip,
      isCheckedIn: json.isCheckedIn,
      sortProperty: searchText([lastName, firstName, email].join(' ')),
      error: json.error ? errorOf(json.error) : undefined,
    };
  },
  reloadOn: 'LOOK',
}) {
  private readonly http = inject(HttpApiCallService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly once = new Once();
  /** The events whose queue has got work. */
  private readonly queued = new Subject<string>();

  /** A page of the organisers' table, with its invitations as they change; undefined on failure. */
  grid(orgId: string, state: GridState): Observable<GridPage<OrgInviteModel> | undefined> {
    return this.http.post(inviteApi.grid, { orgId, state }).pipe(gridPage((reply) => this.current(this.put(orgId, reply.invites, reply))));
  }

  /** How many invitations have one of these statuses; undefined on failure. Emits once. */
  count(orgId: string, statuses: readonly OrgInviteStatus[]): Observable<number | undefined> {
    return this.http
      .post(inviteApi.grid, { orgId, state: { skip: 0, take: 1, sort: [], filter: anyOf(statuses) } })
      .pipe(map((reply) => (reply.success ? reply.total : undefined)));
  }

  /** The ids of those selected that have one of these statuses; undefined if they could not be read. Emits once. */
  selected(orgId: string, selection: GridSelection, statuses: readonly OrgInviteStatus[]): Observable<readonly string[] | undefined> {
    const read = (state: GridState) => this.http.post(inviteApi.grid, { orgId, state });
    return selectedIds(selection, read, ({ invites }) => invites.map(({ inviteId }) => inviteId), anyOf(statuses));
  }

  /** For a form that invites somebody. */
  newInvite(orgId: string) {
    /** Stays when the address is corrected. */
    let inviteId: string | undefined;
    const listed = (email: string): Observable<readonly Pick<InviteJson, 'inviteId'>[] | undefined> =>
      inviteId ? of([{ inviteId }]) : this.found(orgId, email);
    const named = (end: Mutation, { email }: InviteFields): Mutation<string> => (end.status === 'SUCCESS' ? { ...end, model: email } : end);
    return new NewRecord({
      // Its email address is all that is known of an invitation until the queue has added it.
      create: (fields: InviteFields, progressId) => this.invite(orgId, fields, progressId).pipe(map((end) => named(end, fields))),
      change: (email, _, fields) =>
        listed(email).pipe(
          switchMap((invites): Observable<Mutation<unknown>> => {
            inviteId = invites?.[0]?.inviteId;
            if (!inviteId) return of({ status: 'ERROR', message: invites ? notListedYet : connectionFailed });
            return this.update(OrgInviteId.make(orgId, inviteId), fields);
          }),
          map((end) => named(end, fields)),
        ),
    });
  }

  /** Puts somebody on the list. The queue adds the invitation, and sends it if that is automatic. */
  invite(orgId: string, fields: InviteFields, progressId = fields.email) {
    const answer = this.once.post(`${orgId} ${progressId}`, inviteApi.invite, { orgId, ...fields }, () => {
      const start = this.time.now.getTime() - CLOCK_TOLERANCE;
      return () => this.invited(orgId, fields.email, start);
    });
    return this.enqueue<object, string>(orgId, answer);
  }

  /** Sends the invitations, also those that were sent before. Without a selection, all that still wait. */
  send(orgId: string, selection: GridSelection | null = null) {
    return this.enqueue(orgId, this.http.post(inviteApi.send, { orgId, selection }));
  }

  /** Without a selection, reminds everybody who was invited and has not registered. */
  remind(orgId: string, selection: GridSelection | null = null) {
    return this.enqueue(orgId, this.http.post(inviteApi.remind, { orgId, selection }));
  }

  removeSelected(orgId: string, selection: GridSelection) {
    const areGone = () => this.selected(orgId, selection, OrgInviteStatus.values).pipe(map((left) => left && !left.length));
    return this.enqueue(
      orgId,
      this.once.post(
        `removal ${JSON.stringify([orgId, selection])}`,
        inviteApi.removeSelected,
        { orgId, selection },
        () => () => this.worked(orgId, areGone()),
      ),
    );
  }

  /** Lets the invited person into the event, without being asked. */
  forceJoin({ orgId, inviteId }: OrgInviteId) {
    const look = () => this.http.post(inviteApi.read, { orgId, inviteIdList: [inviteId], source: false }).pipe(map(isRegistered));
    const isRegistered = (reply: Reply<{ readonly inviteById: ById<InviteJson> }, string>) => {
      const found = reply.success ? reply.inviteById[inviteId] : undefined;
      return found?.success ? (found.model.status === 'REGISTERED' ? { success: true as const } : null) : undefined;
    };
    return this.enqueue(
      orgId,
      this.once.post(`join ${inviteId}`, inviteApi.forceJoin, { orgId, inviteId }, () => look),
    );
  }

  /** Imports a spreadsheet, given as a data URL. The message of a refusal names the faults. */
  addCsv(orgId: string, data: string) {
    const answer = this.http.post(inviteApi.addCsv, { orgId, data });
    return this.enqueue(orgId, answer.pipe(map((reply) => ({ ...reply, message: reply.messageFormatted || reply.message }))));
  }

  /** Read at once, again and again, and as soon as the queue has got more work. UNKNOWN while it could not be read yet. */
  inviteQueueStatus(orgId: string): Observable<InviteQueueStatus | 'UNKNOWN'> {
    const read = () => this.http.post(inviteApi.queue, { orgId });
    return this.queued.pipe(
      filter((it) => it === orgId),
      startWith(orgId),
      switchMap(() =>
        read().pipe(expand((reply) => timer(reply.success && reply.queueStatus.stats.isRunning ? AT_WORK : AT_REST).pipe(switchMap(read)))),
      ),
      // After a failed read, the last status stays.
      scan((last: InviteQueueStatus | 'UNKNOWN', reply) => (reply.success ? queueStatusOf(reply.queueStatus) : last), 'UNKNOWN'),
      distinctUntilChanged(),
    );
  }

  private enqueue<Rep, R extends string>(orgId: string, answer: Observable<Reply<Rep, R>>): Observable<Mutation<void, R>> {
    // It may have got work although the answer was lost.
    const look = () => this.queued.next(orgId);
    return followMutation(answer, look, look);
  }

  /** Whether somebody was put on the list after `start`. */
  private invited(orgId: string, email: string, start: number) {
    return this.worked(orgId, this.found(orgId, email).pipe(map((found) => found?.some(({ mtime = Infinity }) => mtime > start))));
  }

  /** Whether the queue has done something, as the list tells at the latest when the queue is at rest. Undefined if that cannot be read. */
  private worked(orgId: string, isDone: Observable<boolean | undefined>) {
    return this.http.post(inviteApi.queue, { orgId }).pipe(
      switchMap((queue) => isDone.pipe(map((isDone) => ({ queue, isDone })))),
      repeat({ delay: AT_WORK }),
      first(({ queue, isDone }) => isDone !== false || !queue.success || !queue.queueStatus.stats.isRunning),
      map(({ queue, isDone }) => (isDone ? { success: true as const } : isDone === false && queue.success ? null : undefined)),
    );
  }

  /** Undefined if they cannot be read. */
  private found(orgId: string, email: string): Observable<readonly InviteJson[] | undefined> {
    const filter = { logic: 'and', filters: [{ field: 'email', operator: 'eq', value: email.trim() }] } as const;
    return this.http
      .post(inviteApi.grid, { orgId, state: { ...firstPage, filter } })
      .pipe(map((reply) => (reply.success ? reply.invites : undefined)));
  }
}

export type OrgInviteModel = ModelOf<InviteService>;

function anyOf(statuses: readonly OrgInviteStatus[]): GridFilter {
  return { logic: 'or', filters: statuses.map((it) => ({ field: 'status', operator: 'eq', value: OrgInviteStatus.toJson(it) })) };
}

/** Undefined for a value that this version does not know, so that the rest of the invitation still shows. */
function known<N extends string, K extends string>(values: StringEnum<N, K>, name: string, json: string) {
  const value = values.fromJsonOr(json, undefined);
  if (!value) log.error(`unknown ${name}:`, json);
  return value;
}

function errorOf(json: InviteErrorJson): OrgInviteError | undefined {
  switch (json.errorType) {
    case 'SEND_ERROR':
      return { errorType: json.errorType, exceptionType: json.exceptionType, message: json.message };
    case 'BOUNCE_ERROR':
      return {
        errorType: json.errorType,
        bounceType: InviteBounceType.fromJson(json.type),
        bounceSubType: InviteBounceSubType.fromJson(json.subtype),
        diagnosticCode: json.diagnosticCode ?? undefined,
      };
    default:
      return undefined;
  }
}

function queueStatusOf({ pendingOperation, stats }: InviteQueueStatusJson): InviteQueueStatus {
  return {
    pendingOperation: InviteQueueOperation.fromJson(pendingOperation),
    stats: { isRunning: stats.isRunning, lastError: stats.lastError ?? undefined },
  };
}
