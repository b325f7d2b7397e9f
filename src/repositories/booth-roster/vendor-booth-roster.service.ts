import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  BehaviorSubject,
  combineLatest,
  concatMap,
  debounceTime,
  distinctUntilChanged,
  EMPTY,
  filter,
  first,
  fromEvent,
  groupBy,
  type GroupedObservable,
  map,
  merge,
  mergeMap,
  type Observable,
  of,
  ReplaySubject,
  skip,
  Subject,
  take,
  takeLast,
  tap,
  timer,
} from 'rxjs';
import { OrgMapFeatureId, OrgVendorId } from '@core/ids/org-ids';
import { Unfinished } from '@core/leaving/unfinished';
import { TranslatedText } from '@core/locale/translated-text.api';
import { MessageType } from '@core/messages/message-type.api';
import { untilDoubt } from '@core/requests/doubts';
import { OnlineFacade } from '@core/requests/online.facade';
import { entityService, type ModelOf } from '@core/store/entity-service';
import type { Mutation } from '@core/store/mutation';
import { SECOND } from '@core/time/time-units';
import { type BoothRosterItemJson, vendorBoothRosterApi, type VendorBoothRosterChanges } from './vendor-booth-roster.api';

/** Changes that follow each other within this time are sent as one. */
const DELAY = 3 * SECOND;
/** How long the backend is left alone after it could not be reached. */
const PAUSE = 5 * SECOND;

export interface BoothRosterItem {
  /** The start of the slot. */
  readonly time: Date;
  /** How many meetings the booth can hold at that time. */
  readonly numSlots: number;
}

@Injectable({ providedIn: 'root' })
class RosterStore extends entityService({
  name: 'roster',
  id: OrgVendorId,
  api: vendorBoothRosterApi,
  empty: { mtime: 0, items: [] },
  request: () => (orgId) => ({ orgId }),
  readRequest: ([vendorId = ''], source) => ({ vendorId, source }),
  model: (json, { orgId }) => ({
    autoConfirm: !!json.autoConfirm,
    phoneAutoConfirm: !!json.phoneAutoConfirm,
    orgMapFeatureId: json.mapFeatureId ? OrgMapFeatureId.make(orgId, json.mapFeatureId) : undefined,
    question: json.question,
    isAnswerRequired: !!json.isAnswerRequired,
    phoneQuestion: json.phoneQuestion,
    isPhoneAnswerRequired: !!json.isPhoneAnswerRequired,
  }),
  source: (json) =>
    json.items && {
      items: slots(json.items),
      phoneItems: slots(json.phoneItems),
      questionSource: TranslatedText.fromJson(json.questionSource ?? {}),
      phoneQuestionSource: TranslatedText.fromJson(json.phoneQuestionSource ?? {}),
    },
  reloadOn: [
    MessageType.VENDOR_BOOTH_ROSTER_CHANGE,
    ({ orgId, vendorId }: { readonly orgId: string; readonly vendorId: string }) => [OrgVendorId.make(orgId, vendorId)],
  ],
}) {}
export type VendorBoothRosterModel = ModelOf<RosterStore>;
export type VendorBoothRosterSource = ModelOf<RosterStore, 'source'>;

/** What changes, or how it follows from the roster, which others may have changed until this is sent. */
type Change = VendorBoothRosterChanges | ((roster: VendorBoothRosterSource) => VendorBoothRosterChanges);

interface Edit {
  readonly orgVendorId: OrgVendorId;
  readonly change: Change;
  readonly outcome: ReplaySubject<Mutation<VendorBoothRosterModel>>;
  /** DELAYED: the backend could not be reached. REFUSED: it is sent again only with the next change. */
  readonly state?: 'DELAYED' | 'REFUSED';
}

/**
 * When exhibitors take meetings at their booth, and what they ask those who book one. Changes show at once, and are sent after a pause,
 * together with those that followed: again and again, until the backend has answered. What it refuses stays, to be corrected.
 */
@Injectable({ providedIn: 'root' })
export class VendorBoothRosterService {
  private readonly rosters = inject(RosterStore);
  private readonly online = inject(OnlineFacade);
  /** What the backend has not taken yet, in the order of the changes. */
  private readonly edits = new BehaviorSubject<readonly Edit[]>([]);
  private readonly changed = new Subject<OrgVendorId>();
  private readonly hurried = new Subject<OrgVendorId>();

  constructor() {
    const unfinished = inject(Unfinished);
    unfinished.add('SENDING', () => this.edits.value.length > 0);
    // While the browser asks whether to leave the page, the changes are sent.
    const leaving = fromEvent(window, 'beforeunload').pipe(
      filter(() => unfinished.isAny('SENDING')),
      takeUntilDestroyed(),
    );
    const sendLater = (ofOne: GroupedObservable<OrgVendorId, OrgVendorId>) =>
      merge(ofOne.pipe(debounceTime(DELAY)), this.hurried.pipe(filter((id) => id === ofOne.key)), leaving).pipe(
        concatMap(() => this.send(ofOne.key)),
      );
    this.changed
      .pipe(
        groupBy((id) => id),
        mergeMap(sendLater),
      )
      .subscribe();
  }

  rosterModel(orgVendorId: OrgVendorId, load: boolean): Observable<VendorBoothRosterModel | undefined> {
    return this.edited(orgVendorId, this.rosters.rosterModel(orgVendorId, load));
  }

  /** With what the exhibitor's admins edit. Others get a placeholder. */
  rosterSource(orgVendorId: OrgVendorId, load: boolean): Observable<VendorBoothRosterSource | undefined> {
    return this.edited(orgVendorId, this.rosters.rosterSource(orgVendorId, load));
  }

  /** Takes the changed fields only. */
  update(orgVendorId: OrgVendorId, change: Change): Observable<Mutation<VendorBoothRosterModel>> {
    const outcome = new ReplaySubject<Mutation<VendorBoothRosterModel>>(1);
    outcome.next({ status: 'LOADING' });
    this.edits.next([...this.edits.value, { orgVendorId, change, outcome }]);
    this.changed.next(orgVendorId);
    return outcome.asObservable();
  }

  /** For when the plan is closed: sends the changes without waiting for further ones, and forgets those that were refused. */
  sendNow(orgVendorId: OrgVendorId): void {
    this.edits.next(this.edits.value.filter((it) => it.orgVendorId !== orgVendorId || it.state !== 'REFUSED'));
    this.hurried.next(orgVendorId);
  }

  /** For a form that is saved by a button: sends its changes at once, and once. */
  save(orgVendorId: OrgVendorId, changes: VendorBoothRosterChanges): Observable<Mutation> {
    return this.rosters.update(orgVendorId, changes);
  }

  /** DELAYED: the backend could not be reached, and the changes are sent again. REFUSED: they are not. */
  saving(orgVendorId: OrgVendorId): Observable<'SAVED' | 'SAVING' | 'DELAYED' | 'REFUSED'> {
    return this.edits.pipe(
      map((edits) => {
        const own = edits.filter((it) => it.orgVendorId === orgVendorId);
        if (own.some(({ state }) => state === 'DELAYED')) return 'DELAYED';
        return own.some(({ state }) => !state) ? 'SAVING' : own.length ? 'REFUSED' : 'SAVED';
      }),
      distinctUntilChanged(),
    );
  }

  reload(orgVendorId: OrgVendorId): void {
    this.rosters.reload([orgVendorId]);
  }

  private send(orgVendorId: OrgVendorId): Observable<unknown> {
    const own = () => this.edits.value.filter((it) => it.orgVendorId === orgVendorId);
    let sent = own();
    if (sent.every(({ state }) => state === 'REFUSED')) return EMPTY;
    return this.rosters.rosterSource(orgVendorId, true).pipe(
      first((held) => !!held && !held.isSpecialNetwork()),
      concatMap((held) => (sent.some(({ state }) => state === 'DELAYED') ? this.readAgain(orgVendorId, held) : of(held))),
      concatMap((held) => untilDoubt(() => this.rosters.update(orgVendorId, edit(held, (sent = own())).changes))),
      takeLast(1),
      tap((outcome) => {
        const others = this.edits.value.filter((it) => !sent.includes(it));
        const keep = (state: Edit['state']) => this.edits.next([...sent.map((it) => ({ ...it, state })), ...others]);
        // Without a reason, the backend did not respond.
        if (outcome.status === 'ERROR' && !outcome.reason) {
          keep('DELAYED');
          return this.sendAgain(orgVendorId);
        }
        if (outcome.status === 'ERROR') keep('REFUSED');
        else this.edits.next(others);
        for (const it of sent) {
          it.outcome.next(outcome);
          it.outcome.complete();
        }
      }),
    );
  }

  /** Others may have changed the roster during the outage. */
  private readAgain(orgVendorId: OrgVendorId, old: VendorBoothRosterSource | undefined) {
    this.rosters.reload([orgVendorId]);
    return this.rosters.rosterSource(orgVendorId, true).pipe(first((held) => !!held && held !== old && !held.isSpecialNetwork()));
  }

  private sendAgain(orgVendorId: OrgVendorId): void {
    merge(timer(PAUSE), this.online.connectedAt.pipe(skip(1)))
      .pipe(take(1))
      .subscribe(() => this.changed.next(orgVendorId));
  }

  /** The roster as it will be once the backend has answered. */
  private edited<M extends VendorBoothRosterModel>(orgVendorId: OrgVendorId, roster: Observable<M | undefined>): Observable<M | undefined> {
    return combineLatest([roster, this.edits]).pipe(
      map(([held, edits]) => {
        const own = edits.filter((it) => it.orgVendorId === orgVendorId);
        return own.length ? edit(held, own).roster : held;
      }),
      distinctUntilChanged(),
    );
  }
}

/** Makes the changes one after the other. Only a roster that was read for editing can show them. */
function edit<M extends VendorBoothRosterModel>(held: M | undefined, edits: readonly Edit[]) {
  let roster = held;
  const changes: VendorBoothRosterChanges = {};
  for (const { orgVendorId, change } of edits) {
    const source = isEditable(roster) ? roster : undefined;
    const next = typeof change === 'object' ? change : source && change(source);
    Object.assign(changes, next);
    if (source && next) roster = Object.assign(Object.create(Object.getPrototypeOf(source)), source, changedFields(next, orgVendorId));
  }
  return { roster, changes };
}

function isEditable(roster: VendorBoothRosterModel | undefined): roster is VendorBoothRosterSource {
  return !!roster?.isNormal() && 'items' in roster;
}

/** The texts in the reader's language stay as they are until the backend has answered. */
function changedFields(
  { question, phoneQuestion, mapFeatureId, items, phoneItems, ...flags }: VendorBoothRosterChanges,
  { orgId }: OrgVendorId,
) {
  return {
    ...flags,
    ...(mapFeatureId !== undefined && { orgMapFeatureId: mapFeatureId ? OrgMapFeatureId.make(orgId, mapFeatureId) : undefined }),
    ...(items && { items: slots(items) }),
    ...(phoneItems && { phoneItems: slots(phoneItems) }),
    ...(question && { questionSource: TranslatedText.fromJson(question) }),
    ...(phoneQuestion && { phoneQuestionSource: TranslatedText.fromJson(phoneQuestion) }),
  };
}

function slots(json: readonly BoothRosterItemJson[] = []): readonly BoothRosterItem[] {
  return json.map(({ time, numSlots }) => ({ time: new Date(time), numSlots }));
}
