import type { IdKind } from '../store/declaration';

/** The identity of an entity inside an organisation. Equal ids are the same object, so compare them with `===`. */
export abstract class CompositeId {
  /** Keeps ids of different entities apart, also for the compiler. */
  abstract readonly kind: string;

  protected constructor(private readonly unique: string) {}

  toString(): string {
    return this.unique;
  }
}

type Parts<K extends readonly string[]> = { readonly [I in keyof K]: string };

export type IdOf<Kind extends string, K extends readonly string[]> = CompositeId & { readonly kind: Kind } & {
  readonly [P in K[number]]: string;
};

export interface IdClass<Kind extends string, K extends readonly string[]> extends Pick<IdKind<IdOf<Kind, K>>, 'ownPart'> {
  new (unique: string, parts: Parts<K>): IdOf<Kind, K>;
  make<T>(this: new (unique: string, parts: Parts<K>) => T, ...parts: Parts<K>): T;
}

/**
 * The base class of one kind of id: `class OrgPageId extends compositeId('OrgPageId', 'orgId', 'pageId') {}`.
 * `make` returns the same instance for the same parts.
 */
export function compositeId<const Kind extends string, const K extends readonly string[]>(kind: Kind, ...names: K): IdClass<Kind, K> {
  const instances = new Map<string, unknown>();

  class Id extends CompositeId {
    readonly kind = kind;

    constructor(unique: string, parts: Parts<K>) {
      super(unique);
      names.forEach((name, i) => Object.assign(this, { [name]: assertIsPrimitiveId(parts[i], name) }));
    }

    static make(...parts: Parts<K>): unknown {
      const unique = parts.join('-');
      if (!instances.has(unique)) instances.set(unique, new this(unique, parts));
      return instances.get(unique);
    }

    static ownPart(id: Readonly<Record<string, string>>): string {
      return id[names.at(-1)!]!;
    }
  }
  return Id as unknown as IdClass<Kind, K>;
}

function assertIsPrimitiveId(part: unknown, name: string): unknown {
  if ((typeof part === 'string' && part !== '') || typeof part === 'number') return part;
  throw new Error(`${name} is not a plain id`);
}

type OrgIdOf<Kind extends string, P extends string> = IdOf<Kind, ['orgId', P]>;

export interface OrgIdClass<Kind extends string, P extends string> extends IdClass<Kind, ['orgId', P]> {
  /** The plain ids of one organisation's ids, for a request. */
  removeCommonOrgId(orgId: string, ids: readonly OrgIdOf<Kind, P>[]): string[];
  /** The ids of one organisation from plain ids, for a reply. */
  addCommonOrgId<T>(this: new (unique: string, parts: Parts<['orgId', P]>) => T, orgId: string, parts: readonly string[]): T[];
}

/** The base class of an id made of an organisation and one part of its own. */
export function orgPartId<const Kind extends string, const P extends string>(kind: Kind, part: P): OrgIdClass<Kind, P> {
  return class extends (compositeId(kind, 'orgId', part) as unknown as IdClass<string, ['orgId', 'part']>) {
    static removeCommonOrgId(orgId: string, ids: readonly OrgIdOf<Kind, P>[]): string[] {
      return ids.map((id) => {
        if (id.orgId !== orgId) throw new Error(`org id mismatch: ${id}`);
        return id[part];
      });
    }

    static addCommonOrgId(orgId: string, parts: readonly string[]): unknown[] {
      return parts.map((it) => this.make(orgId, it));
    }
  } as unknown as OrgIdClass<Kind, P>;
}
