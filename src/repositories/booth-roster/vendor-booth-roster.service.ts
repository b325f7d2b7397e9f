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
  fromEvent,
  groupBy,
  GroupedObservable,
  map,
  merge,
  mergeMap,
  Observable,
  ReplaySubject,
  Subject,
  tap,
} from 'rxjs';
import { OrgMapFeatureId, OrgVendorId } from '@core/ids/org-ids';
import { TranslatedText } from '@core/locale/translated-text.api';
import { MessageType } from '@core/messages/message-type.api';
import { entityService, ModelOf } from '@core/store/entity-service';
import type { Mutation } from '@core/store/entity-store';
import { SECOND } from '@core/time/time-units';
import { BoothRosterItemJson, vendorBoothRosterApi, VendorBoothRosterChanges } from './vendor-booth-roster.api';

/** Changes that follow each other within this time are sent as one. */
const DELAY = 3 * SECOND;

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
      ...onSite(json.items),
      ...byPhone(json.phoneItems),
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

/** Changes of one roster that are sent together. */
class Edit {
  changes: VendorBoothRosterChanges = {};
  isSent = false;
  readonly outcome = new ReplaySubject<Mutation<VendorBoothRosterModel>>(1);
}

/**
 * When exhibitors take meetings at their booth, and what they ask those who book one. Changes show at once, and are sent after a pause,
 * together with those that followed.
 */
@Injectable({ providedIn: 'root' })
export class VendorBoothRosterService {
  private readonly rosters = inject(RosterStore);
  /** What the backend has not answered yet, in the order of the changes. */
  private readonly edits = new BehaviorSubject<readonly (readonly [OrgVendorId, Edit])[]>([]);
  private readonly changed = new Subject<OrgVendorId>();
  private readonly hurried = new Subject<OrgVendorId>();

  constructor() {
    const sendLater = (ofOne: GroupedObservable<OrgVendorId, OrgVendorId>) =>
      merge(ofOne.pipe(debounceTime(DELAY)), this.hurried.pipe(filter((id) => id === ofOne.key))).pipe(concatMap((id) => this.send(id)));
    this.changed
      .pipe(
        groupBy((id) => id),
        mergeMap(sendLater),
      )
      .subscribe();
    // While changes are not saved, the browser asks before it leaves the page. Meanwhile they are sent.
    fromEvent(window, 'beforeunload')
      .pipe(takeUntilDestroyed())
      .subscribe((leaving) => {
        const ids = this.edits.value.map(([id]) => id);
        if (ids.length) leaving.preventDefault();
        ids.forEach((id) => this.sendNow(id));
      });
  }

  rosterModel(orgVendorId: OrgVendorId, load: boolean): Observable<VendorBoothRosterModel | undefined> {
    return this.edited(orgVendorId, this.rosters.rosterModel(orgVendorId, load));
  }

  /** With what the exhibitor's admins edit. Others get a placeholder. */
  rosterSource(orgVendorId: OrgVendorId, load: boolean): Observable<VendorBoothRosterSource | undefined> {
    return this.edited(orgVendorId, this.rosters.rosterSource(orgVendorId, load));
  }

  /** Takes the changed fields only. If the backend refuses them, the roster is read again. */
  update(orgVendorId: OrgVendorId, changes: VendorBoothRosterChanges): Observable<Mutation<VendorBoothRosterModel>> {
    const edit = this.waiting(orgVendorId) ?? new Edit();
    edit.changes = { ...edit.changes, ...changes };
    edit.outcome.next({ status: 'LOADING' });
    this.edits.next([...this.edits.value.filter(([, it]) => it !== edit), [orgVendorId, edit]]);
    this.changed.next(orgVendorId);
    return edit.outcome.asObservable();
  }

  /** Sends the changes at once, without waiting for further ones. */
  sendNow(orgVendorId: OrgVendorId): void {
    this.hurried.next(orgVendorId);
  }

  /** Whether the backend has yet to answer a change. */
  isSaving(orgVendorId: OrgVendorId): Observable<boolean> {
    return this.edits.pipe(
      map((edits) => edits.some(([id]) => id === orgVendorId)),
      distinctUntilChanged(),
    );
  }

  reload(orgVendorId: OrgVendorId): void {
    this.rosters.reload([orgVendorId]);
  }

  private waiting(orgVendorId: OrgVendorId): Edit | undefined {
    return this.edits.value.find(([id, edit]) => id === orgVendorId && !edit.isSent)?.[1];
  }

  private send(orgVendorId: OrgVendorId): Observable<unknown> {
    const edit = this.waiting(orgVendorId);
    if (!edit) return EMPTY;
    edit.isSent = true;
    const end = () => this.edits.next(this.edits.value.filter(([, it]) => it !== edit));
    return this.rosters.update(orgVendorId, edit.changes).pipe(
      tap(({ status }) => status !== 'LOADING' && end()),
      tap(edit.outcome),
    );
  }

  /** The roster as it will be once the backend has answered. */
  private edited<M extends VendorBoothRosterModel>(orgVendorId: OrgVendorId, roster: Observable<M | undefined>): Observable<M | undefined> {
    return combineLatest([roster, this.edits]).pipe(
      map(([held, edits]) => {
        const changes = edits.flatMap(([id, edit]) => (id === orgVendorId ? changedFields(edit.changes, orgVendorId) : []));
        const isEditable = held?.isNormal() && 'items' in held;
        return isEditable && changes.length ? Object.assign(Object.create(Object.getPrototypeOf(held)), held, ...changes) : held;
      }),
      distinctUntilChanged(),
    );
  }
}

/** The texts in the reader's language stay as they are until the backend has answered. */
function changedFields(
  { question, phoneQuestion, mapFeatureId, items, phoneItems, ...flags }: VendorBoothRosterChanges,
  { orgId }: OrgVendorId,
) {
  return {
    ...flags,
    ...(mapFeatureId !== undefined && { orgMapFeatureId: mapFeatureId ? OrgMapFeatureId.make(orgId, mapFeatureId) : undefined }),
    ...(items && onSite(items)),
    ...(phoneItems && byPhone(phoneItems)),
    ...(question && { questionSource: TranslatedText.fromJson(question) }),
    ...(phoneQuestion && { phoneQuestionSource: TranslatedText.fromJson(phoneQuestion) }),
  };
}

function onSite(json: readonly BoothRosterItemJson[]) {
  const { items, itemAt } = slots(json);
  return { items, itemAt };
}

function byPhone(json?: readonly BoothRosterItemJson[]) {
  const { items, itemAt } = slots(json);
  return { phoneItems: items, phoneItemAt: itemAt };
}

function slots(json: readonly BoothRosterItemJson[] = []) {
  const items = json.map(({ time, numSlots }): BoothRosterItem => ({ time: new Date(time), numSlots }));
  const byTime = new Map(items.map((item) => [item.time.getTime(), item]));
  return { items, itemAt: (instant: Date) => byTime.get(instant.getTime()) };
}
