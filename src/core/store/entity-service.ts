import type { Observable } from 'rxjs';
import type { MessageType } from '../messages/message-type.api';
import type { Call } from '../requests/call';
import type { ReasonOf } from '../requests/reason-enum';
import type { Declaration, IdKind, Trace } from './declaration';
import { EntityStore } from './entity-store';
import type { EntityModel, Model } from './model';
import type { Mutation } from './mutation';
import { type Item, type Level, newestOf } from './entity-builder';
import type { StatusArray } from './status-array';

/* eslint-disable @typescript-eslint/no-explicit-any -- patterns that types are inferred from */
type AnyCall = Omit<Call<any, any>, 'reasonEnum'>;
type AnyApi = { readonly [V in keyof Declaration['api']]: V extends 'names' ? Declaration['api'][V] : AnyCall };
type JsonOf<A> = A extends { readonly read: { readonly types?: (request: any) => infer J extends { readonly mtime: number } } }
  ? J
  : A extends { readonly read: { readonly types?: (request: any) => Record<any, infer B> } }
    ? B extends { readonly mtime: number }
      ? B
      : B extends Readonly<Record<string, infer R>>
        ? Extract<R, { readonly success: true }> extends { readonly model: infer J }
          ? J
          : never
        : never
    : never;
type RequestOf<C> = C extends { readonly types?: (request: infer R) => any } ? R : never;
type ReplyOf<C> = C extends { readonly types?: (request: any) => infer R } ? R : never;
type ReasonsOf<C> = C extends { readonly reasonEnum: infer E extends { readonly values: readonly string[] } } ? ReasonOf<E> : never;
/* eslint-enable @typescript-eslint/no-explicit-any */

/**
 * What an entity is: everything that its store, its loads and its changes need to know. The functions that read its fields
 * may `inject`, such as who is logged in.
 */
export interface EntityDeclaration<N extends string, Id, A extends AnyApi, F extends object, S extends object, P extends object> {
  /** The stem of the reads' names: "room" gives `roomModel`, `roomSource`, … */
  readonly name: N;
  readonly id: IdKind<Id>;
  readonly api: A;
  /** The JSON that placeholders are built from, with everything that is required at both levels. */
  readonly empty: NoInfer<JsonOf<A>>;
  /** The fields that lists bring, where they bring less than a read does. */
  readonly projection?: (json: JsonOf<A>, id: Id) => P;
  /** The further fields that everybody reads; undefined if the JSON comes from a list and lacks them. Many are read by `json-fields.ts`. */
  readonly model: (json: JsonOf<A>, id: Id) => F | undefined;
  /** The further fields that organisers edit; undefined if the JSON has none of them. */
  readonly source?: (json: JsonOf<A>, id: Id) => S | undefined;
  readonly sort?: (a: Readonly<Listed<F, P>>, b: Readonly<Listed<F, P>>) => number;
  /** What a read sends besides the ids; the outer function may `inject`. */
  readonly request?: () => (orgId: string) => object;
  /**
   * For records that everybody may read: whether the user gets less of one than the store holds, such as no more rights. Before the store takes
   * that, or a refusal, it makes sure that the login has not ended: such a read can be answered as a visitor's.
   */
  readonly isLess?: (now: NoInfer<JsonOf<A>>, held: NoInfer<Readonly<F>>) => boolean;
  /** What names a record in the answer to a read, where that is not the own part of its id. */
  readonly readKey?: (id: Id) => string;
  /** Builds the read request, for calls that do not take the owner, `<id>List` and `source`. `request` can add the owner. */
  readonly readRequest?: (ids: readonly string[], source: boolean) => Omit<RequestOf<A['read']>, 'orgId' | 'agencyId'>;
  /** For a read that can also return records of other kinds or organisations. Those count as not found. */
  readonly isRecordOf?: (json: JsonOf<A>, id: Id) => boolean;
  /** What a list request sends besides the organisation and the page; the outer function may `inject`. */
  readonly listRequest?: () => () => object;
  /** The number of records in each page of the list. ANY: the backend decides. */
  readonly pageSize?: number | 'ANY';
  /** The cursor of the first page, where it is not `null`. */
  readonly firstCursor?: string;
  /** There are records that the list leaves out. */
  readonly isListPartial?: boolean;
  /** Handles the other data in a list response; the outer function may `inject`. */
  readonly listed?: () => (reply: ReplyOf<A['list']>) => void;
  /** Caches the fields that everybody reads on the device, and shows them until the backend has responded. */
  readonly isCached?: boolean;
  /** Records that only the client has. They are never read. */
  readonly builtIn?: readonly JsonOf<A>[];
  /**
   * The message types that report changes by others, and a function that gets the ids from their data. LOOK: no message does, so records are
   * read again once a minute while they are on the screen.
   */
  readonly reloadOn?: readonly [MessageType | readonly MessageType[], (data: never) => readonly Id[]] | 'LOOK';
}

/** The reads of one level: `roomModel(id, load)`, `roomModelArray(ids, load)` and `roomMap(ids, load)`. */
type Reads<N extends string, Name extends string, Map extends string, Id, M> = {
  readonly [K in `${N}${Name}`]: (id: Id, load: boolean) => Observable<M | undefined>;
} & { readonly [K in `${N}${Name}Array`]: (ids: readonly Id[], load: boolean) => Observable<readonly (M | undefined)[]> } & {
  readonly [K in `${N}${Map}`]: (ids: Iterable<Id>, load: boolean) => Observable<ReadonlyMap<Id, M>>;
};

/** The fields that every record in a list has. */
type Listed<F, P> = object extends P ? F : P;

/** The parts of the id, which a change gets from the id itself. */
type Address<A extends AnyApi> =
  | 'orgId'
  | A['names']['id']
  | (A['names'] extends { readonly within: infer W extends string } ? W : never)
  | (A['names'] extends { readonly owner: infer O extends string } ? O : never);

interface Changes<Id, A extends AnyApi, M, L> {
  /** `progressId` is that of a `NewRecord`, where the request has none. */
  create(creation: RequestOf<A['create']>, progressId?: string): Observable<Mutation<M, ReasonsOf<A['create']>>>;
  /** Takes the changed fields only; `null` clears one. */
  update(id: Id, changes: Omit<RequestOf<A['update']>, Address<A>>): Observable<Mutation<M, ReasonsOf<A['update']>>>;
  remove(id: Id): Observable<Mutation<void, ReasonsOf<A['remove']>>>;
  list(orgId: string, load: boolean): Observable<StatusArray<L>>;
}

/** What the store has for them; the cast of `entityService` knows the types. */
type ChangeNames = { readonly [C in keyof Changes<unknown, AnyApi, unknown, unknown>]: unknown };

interface Further<Id, A extends AnyApi, S, M, L> {
  /** Sends an entity-specific call that creates a record. */
  createBy<C extends AnyCall>(call: C, creation: RequestOf<C>, trace?: Trace): Observable<Mutation<M, ReasonsOf<C>>>;
  /**
   * Sends an entity-specific call that returns the changed record, as an update does. `after` is what the record has then, where that differs
   * from what is sent; GONE if the user no longer sees it. A lost answer is settled by it.
   */
  updateBy<C extends AnyCall>(
    call: C,
    id: Id,
    changes: Omit<RequestOf<C>, Address<A>>,
    after?: Partial<JsonOf<A>> | 'GONE',
  ): Observable<Mutation<M, ReasonsOf<C>>>;
  /** The records of an organisation that the store holds, however they came; nothing is read. */
  held(orgId: string): Observable<readonly L[]>;
  /**
   * Reads the record at once, for a form that is about to show it, as others may have changed it without a message. Emits it once, or undefined if
   * nobody has answered.
   */
  readAnew(id: Id): Observable<S | undefined>;
  /** What the organisation's list has now, past the store. Undefined if it cannot be read. Emits once. */
  latest(orgId: string): Observable<readonly JsonOf<A>[] | undefined>;
  /** The record that the store holds at this moment; nothing is read. */
  now(id: Id): M | undefined;
  /** Stores records that came with the response to another call, and returns their models. */
  put(orgId: string, records: readonly JsonOf<A>[], reply: { readonly atime?: number }): readonly L[];
  /** The current versions of these records, without duplicates and deleted ones. */
  current(found: readonly L[]): Observable<readonly L[]>;
}

/** The methods of a service depend on which calls its entity has. */
type Offered<A extends AnyApi> = { [V in 'create' | 'update' | 'remove' | 'list']: A[V] extends object ? V : never }[
  'list' | 'create' | 'update' | 'remove'];

/** What each level of a record is; see `ModelOf`. */
interface Levels<Id, F, S, P> {
  readonly projection: Model<Id, Listed<F, P>>;
  readonly model: Model<Id, P & F>;
  readonly source: Model<Id, P & F & S>;
}

export type EntityService<N extends string, Id, A extends AnyApi, F, S, P, L extends Levels<Id, F, S, P> = Levels<Id, F, S, P>> = Reads<
  N,
  'Model',
  'Map',
  Id,
  L['model']
> &
  Reads<N, 'Source', 'SourceMap', Id, L['source']> &
  (object extends P ? object : Reads<N, 'Projection', 'ProjectionMap', Id, L['projection']>) &
  Pick<Changes<Id, A, L['model'], L['projection']>, Offered<A>> &
  Further<Id, A, L['source'], L['model'], L['projection']> &
  Pick<
    EntityStore<Id>,
    | 'reload'
    | 'reloadList'
    | 'retryList'
    | 'inProgress'
    | 'isAnyInProgress'
    | (JsonOf<A> extends { readonly order: number } ? 'permute' : never)
  > & {
    /** Only carries a type; never set at run time. */
    readonly levels?: L;
  };

/**
 * The base class of an entity's service:
 * `class RoomService extends entityService({ name: 'room', id: OrgRoomId, api: roomApi, … }) {}`
 */
export function entityService<
  const N extends string,
  Id,
  A extends AnyApi,
  F extends object,
  S extends object = object,
  P extends object = object,
>(declaration: EntityDeclaration<N, Id, A, F, S, P>): new () => EntityService<N, Id, A, F, S, P> {
  class Service extends EntityStore<Id> implements ChangeNames {
    constructor() {
      super(declaration as unknown as Declaration);
    }
  }
  const levels = [
    ['projection', 'Projection', 'ProjectionMap'],
    ['model', 'Model', 'Map'],
    ['source', 'Source', 'SourceMap'],
  ] as const;
  for (const [level, name, map] of levels) {
    const of = (item?: Item) => (level === 'projection' ? newestOf(item) : item?.[level]);
    Object.assign(Service.prototype, {
      [`${declaration.name}${name}`](this: Service, id: Id, load: boolean) {
        return this.select([id], level, load, (items) => of(items.get(id)));
      },
      [`${declaration.name}${name}Array`](this: Service, ids: readonly Id[], load: boolean) {
        return this.select(ids, level, load, (items) => ids.map((id) => of(items.get(id))));
      },
      [`${declaration.name}${map}`](this: Service, ids: Iterable<Id>, load: boolean) {
        const wanted = [...ids];
        return this.select(wanted, level, load, (items) => {
          const models = new Map<Id, EntityModel>();
          for (const id of wanted) {
            const model = of(items.get(id));
            if (model) models.set(id, model);
          }
          return models;
        });
      },
    });
  }
  return Service as unknown as new () => EntityService<N, Id, A, F, S, P>;
}

/** A record at one of its levels: `type RoomModel = ModelOf<RoomService>`, `type RoomSource = ModelOf<RoomService, 'source'>`. */
export type ModelOf<T, L extends Level = 'model'> = T extends { readonly levels?: infer M }
  ? NonNullable<M>[L & keyof NonNullable<M>]
  : never;
