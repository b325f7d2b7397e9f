import type { MessageType } from '../messages/message-type.api';
import type { Call } from '../requests/call';

/** How the ids of one kind of entity are made: by a class such as `OrgRoomId`, or `plainId`. */
export interface IdKind<Id> {
  /** For a class, this gives the type of its instances. */
  readonly prototype: Id;
  make(...parts: string[]): unknown;
  /** The last part: the entity's own id. */
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  ownPart(id: any): string;
}

/** For entities outside of any organisation, whose id is a string. */
export const plainId: IdKind<string> = { prototype: '', make: (_, part) => part, ownPart: (id) => id };

/** The organisation of an id, or whatever else owns such records; the empty string for a plain id. */
export function ownerOf(id: unknown, { owner }: Declaration['api']['names']): string {
  return typeof id === 'string' ? '' : (id as Readonly<Record<string, string>>)[owner ?? 'orgId']!;
}

/** The id of a record, as the backend sends it. */
export function idOf(orgId: string, json: object, { id: kind, api }: Pick<Declaration, 'id' | 'api'>): unknown {
  const { within, recordId = api.names.id } = api.names;
  const part = (name: string) => (json as Readonly<Record<string, string>>)[name]!;
  return kind.make(orgId, ...(within ? [part(within)] : []), part(recordId));
}

/* eslint-disable @typescript-eslint/no-explicit-any -- `entityService` checks a declaration where it is written */

/** One kind of entity, as the store works with it. */
export interface Declaration {
  readonly name: string;
  readonly id: IdKind<any>;
  readonly api: {
    /**
     * Without `byId`, each id is read in a separate request, and the record is under the response key `one`; without that, too, the
     * response itself is the record.
     */
    readonly names: {
      readonly id: string;
      readonly recordId?: string;
      /** The part of the id that names the owner, and is sent with each call; by default `orgId`. */
      readonly owner?: 'agencyId';
      /** The part of the id between the organisation and the own part, such as `catalogId`. Each read is of ids that share it. */
      readonly within?: string;
      readonly byId?: string;
      readonly one?: string;
      readonly many?: string;
    };
    readonly read: Call<any, any>;
    /** By which organisers read, if not by `read`. */
    readonly readSource?: Call<any, any>;
    readonly list?: Call<any, any>;
    /** The list that also has what organisers have just created, if `list` does not. */
    readonly created?: Call<any, any>;
    readonly create?: Call<any, any>;
    readonly update?: Call<any, any>;
    readonly remove?: Call<any, any>;
  };
  readonly empty: any;
  readonly projection?: (json: any, id: any) => object;
  readonly model: (json: any, id: any) => object | undefined;
  readonly source?: (json: any, id: any) => object | undefined;
  readonly sort?: (a: any, b: any) => number;
  readonly request?: () => (orgId: string) => object;
  readonly isLess?: (now: any, held: any) => boolean;
  readonly readKey?: (id: any) => string;
  readonly readRequest?: (ids: readonly string[], source: boolean) => object;
  readonly isRecordOf?: (json: any, id: any) => boolean;
  readonly pageSize?: number | 'ANY';
  readonly firstCursor?: string;
  readonly isListPartial?: boolean;
  readonly listRequest?: () => () => object;
  readonly listed?: () => (reply: any) => void;
  readonly isCached?: boolean;
  readonly builtIn?: readonly object[];
  readonly reloadOn?: readonly [MessageType | readonly MessageType[], (data: any) => readonly any[]] | 'LOOK';
}

/** Where to look for a new record when the answer to its creation is lost. */
export interface Trace {
  /** Its names, if the creation has other fields for them. */
  readonly names?: object;
  /** A list that has it, if not that of its kind, and what this list sends besides the organisation. */
  readonly list?: Omit<Call<any, any>, 'reasonEnum'>;
  readonly further?: object;
  /** The same for all attempts at one record; by default, equal requests are attempts at the same. */
  readonly progressId?: string;
}
