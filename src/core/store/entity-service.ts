import { Observable } from 'rxjs';
import { MessageType } from '../messages/message-type.api';
import { Call } from '../requests/call';
import { ReasonOf } from '../requests/reason-enum';
import { Declaration, IdKind } from './declaration';
import { EntityStore, Mutation } from './entity-store';
import { EntityModel, Model } from './model';
import { StatusArray } from './status-array';

/* eslint-disable @typescript-eslint/no-explicit-any -- patterns that types are inferred from */
type AnyCall = Omit<Call<any, any>, 'reasonEnum'>;
type AnyApi = { readonly [V in keyof Declaration['api']]: V extends 'names' ? Declaration['api'][V] : AnyCall };
type JsonOf<A> = A extends { readonly read: { readonly types?: (request: any) => Record<any, infer B> } }
  ? B extends { readonly mtime: number }
    ? B
    : B extends Readonly<Record<string, infer R>>
      ? Extract<R, { readonly success: true }> extends { readonly model: infer J }
        ? J
        : never
      : never
  : never;
type RequestOf<C> = C extends { readonly types?: (request: infer R) => any } ? R : never;
type ReasonsOf<C> = C extends { readonly reasonEnum: infer E extends { readonly values: readonly string[] } } ? ReasonOf<E> : never;
/* eslint-enable @typescript-eslint/no-explicit-any */

/** What an entity is: everything that its store, its loads and its changes need to know. */
export interface EntityDeclaration<N extends string, Id, A extends AnyApi, F extends object, S extends object> {
  /** The stem of the reads' names: "room" gives `roomModel`, `roomSource`, … */
  readonly name: N;
  readonly id: IdKind<Id>;
  readonly api: A;
  /** The JSON that placeholders are built from, with everything that is required at both levels. */
  readonly empty: NoInfer<JsonOf<A>>;
  /** The fields that everybody reads. */
  readonly model: (json: JsonOf<A>, id: Id) => F;
  /** The further fields that organisers edit; nothing if the JSON has none of them. */
  readonly source?: (json: JsonOf<A>, id: Id) => S | undefined;
  readonly sort?: (a: Readonly<F>, b: Readonly<F>) => number;
  /** What a read sends besides the ids; may `inject`. */
  readonly request?: () => object;
  /** The device keeps what everybody reads, and shows it until the backend has answered. */
  readonly isCached?: boolean;
  /** The message that tells of changes by others, and the ids in its data. */
  readonly reloadOn?: readonly [MessageType, (data: never) => readonly Id[]];
}

type Reads<N extends string, Id, F, S> = {
  readonly [K in `${N}Model`]: (id: Id, load: boolean) => Observable<Model<Id, F> | undefined>;
} & { readonly [K in `${N}ModelArray`]: (ids: readonly Id[], load: boolean) => Observable<readonly (Model<Id, F> | undefined)[]> } & {
  readonly [K in `${N}Map`]: (ids: Iterable<Id>, load: boolean) => Observable<ReadonlyMap<Id, Model<Id, F>>>;
} & { readonly [K in `${N}Source`]: (id: Id, load: boolean) => Observable<Model<Id, F & S> | undefined> } & {
  readonly [K in `${N}SourceArray`]: (ids: readonly Id[], load: boolean) => Observable<readonly (Model<Id, F & S> | undefined)[]>;
};

interface Changes<Id, A extends AnyApi, M> {
  create(creation: RequestOf<A['create']>): Observable<Mutation<M, ReasonsOf<A['create']>>>;
  /** Takes the changed fields only; `null` clears one. */
  update(id: Id, changes: Omit<RequestOf<A['update']>, 'orgId' | A['names']['id']>): Observable<Mutation<M, ReasonsOf<A['update']>>>;
  remove(id: Id): Observable<Mutation<void, ReasonsOf<A['remove']>>>;
  list(orgId: string, load: boolean): Observable<StatusArray<M>>;
}

interface Further<Id, A extends AnyApi, M> {
  /** Sends a call of the entity's own that answers the changed record as an update does. */
  updateBy<C extends AnyCall>(
    call: C,
    id: Id,
    changes: Omit<RequestOf<C>, 'orgId' | A['names']['id']>,
  ): Observable<Mutation<M, ReasonsOf<C>>>;
  /** Takes in records that came with the answer to some other call, and answers their models. */
  put(orgId: string, records: readonly JsonOf<A>[], reply: { readonly atime?: number }): readonly M[];
}

/** What a service has depends on which calls its entity has. */
type Offered<A extends AnyApi> = { [V in 'create' | 'update' | 'remove' | 'list']: A[V] extends object ? V : never }[
  'list' | 'create' | 'update' | 'remove'];

export type EntityService<N extends string, Id, A extends AnyApi, F, S> = Reads<N, Id, F, S> &
  Pick<Changes<Id, A, Model<Id, F>>, Offered<A>> &
  Further<Id, A, Model<Id, F>> &
  Pick<EntityStore<Id>, 'reload' | 'inProgress' | 'isAnyInProgress' | (JsonOf<A> extends { readonly order: number } ? 'permute' : never)>;

/**
 * The base class of an entity's service:
 * `class RoomService extends entityService({ name: 'room', id: OrgRoomId, api: roomApi, … }) {}`
 */
export function entityService<const N extends string, Id, A extends AnyApi, F extends object, S extends object = object>(
  declaration: EntityDeclaration<N, Id, A, F, S>,
): new () => EntityService<N, Id, A, F, S> {
  class Service extends EntityStore<Id> {
    constructor() {
      super(declaration as unknown as Declaration);
    }
  }
  const levels = { Model: 'model', Source: 'source' } as const;
  for (const [suffix, level] of Object.entries(levels)) {
    const source = level === 'source';
    Object.assign(Service.prototype, {
      [`${declaration.name}${suffix}`](this: Service, id: Id, load: boolean) {
        return this.select([id], source, load, (items) => items.get(id)?.[level]);
      },
      [`${declaration.name}${suffix}Array`](this: Service, ids: readonly Id[], load: boolean) {
        return this.select(ids, source, load, (items) => ids.map((id) => items.get(id)?.[level]));
      },
    });
  }
  Object.assign(Service.prototype, {
    [`${declaration.name}Map`](this: Service, ids: Iterable<Id>, load: boolean) {
      const wanted = [...ids];
      return this.select(wanted, false, load, (items) => {
        const models = new Map<Id, EntityModel>();
        for (const id of wanted) {
          const model = items.get(id)?.model;
          if (model) models.set(id, model);
        }
        return models;
      });
    },
  });
  return Service as unknown as new () => EntityService<N, Id, A, F, S>;
}

/** The model of an entity: `type RoomModel = ModelOf<RoomService>`. */
export type ModelOf<T> = T extends { put(...args: never): readonly (infer M)[] } ? M : never;
