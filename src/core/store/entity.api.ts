import type { ById, Call } from '../requests/call';
import { reasonEnum } from '../requests/reason-enum';

/** How the calls of one kind of entity are named. */
export interface EntityNames<R extends string, I extends string, B extends string, O extends string, M extends string> {
  /** The calls are at `<path>/read`, `/list`, `/create`, `/update` and `/delete`. */
  readonly path: `/${string}`;
  /** The reason enumerations are `Read<reason>Reason` and so on. */
  readonly reason: R;
  /** The entity's own part of its id, in requests; a read sends `<id>List`. */
  readonly id: I;
  /** The name of that id in a record, if it differs from `id`. */
  readonly recordId?: string;
  /** In replies: the models of a read, the one that was created or updated, and those of a list. */
  readonly byId: B;
  readonly one: O;
  readonly many: M;
}

type InOrg = { readonly orgId: string };
type With<K extends string, T> = { readonly [P in K]: T };

export interface EntityApi<J, F, R extends string, I extends string, B extends string, O extends string, M extends string, C = F> {
  readonly names: EntityNames<R, I, B, O, M>;
  readonly read: Call<
    InOrg & With<`${I}List`, readonly string[]> & { readonly source: boolean },
    With<B, ById<J>>,
    `Read${R}Reason`,
    never
  >;
  readonly list: Call<InOrg, With<M, readonly J[]>, `List${R}Reason`, never>;
  readonly create: Call<InOrg & C, With<O, J>, `Create${R}Reason`, never>;
  readonly update: Call<InOrg & With<I, string> & Partial<F>, With<O, J>, `Update${R}Reason`, never>;
  readonly remove: Call<InOrg & With<I, string>, object, `Delete${R}Reason`, never>;
}

/**
 * Declares the calls of one kind of entity of an organisation, for the client and the sample backend:
 * `entityApi<RoomJson, RoomFields>()({ path: '/api/v1/org/room', … })`. `F` is what can be set; `null` clears a field.
 * `C` is what a creation takes, where that differs.
 */
export function entityApi<J, F extends object, C extends object = F>() {
  return <const R extends string, const I extends string, const B extends string, const O extends string, const M extends string>(
    names: EntityNames<R, I, B, O, M>,
  ): EntityApi<J, F, R, I, B, O, M, C> => {
    const declare = (verb: string, reason: string, payload: string[], further = {}) => ({
      url: `${names.path}/${verb}`,
      log: `${reason} ${names.reason}`,
      reasonEnum: reasonEnum(`${reason}${names.reason}Reason`),
      payload,
      ...further,
    });
    return {
      names,
      read: declare('read', 'Read', [names.byId]),
      list: declare('list', 'List', [names.many]),
      create: declare('create', 'Create', [names.one], { skipRetry: true }),
      update: declare('update', 'Update', [names.one]),
      remove: declare('delete', 'Delete', [], { doneReasons: ['NOT_FOUND'] }),
    } as unknown as EntityApi<J, F, R, I, B, O, M, C>;
  };
}
