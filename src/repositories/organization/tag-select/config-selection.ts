import type { Mergeable } from '@core/forms/merge';
import { FlagSet } from '@core/values/flag-set';

/** How one kind of configuration is named in the backend's JSON. */
export interface ConfigSelectionKind<Id, J> {
  read(json: J, orgId: string): readonly [id: Id, tags: readonly string[]];
  write(id: Id, tags: readonly string[]): J;
}

/** The tags that were chosen, by the configuration that offers them. Immutable. */
export class ConfigSelection<Id, J> implements Mergeable {
  constructor(
    private readonly kind: ConfigSelectionKind<Id, J>,
    private readonly tags: ReadonlyMap<Id, FlagSet>,
  ) {}

  toJson(): J[] {
    return [...this.tags].map(([id, tags]) => this.kind.write(id, tags.toArray()));
  }

  get(id: Id): readonly string[] {
    return this.tags.get(id)?.toArray() ?? [];
  }

  withUpdated(id: Id, tags: readonly string[]): ConfigSelection<Id, J> {
    return new ConfigSelection(this.kind, new Map(this.tags).set(id, FlagSet.fromArray(tags)));
  }

  withToggled(id: Id, tag: string, on: boolean): ConfigSelection<Id, J> {
    return this.withUpdated(id, FlagSet.fromArray(this.get(id)).withToggled(tag, on).toArray());
  }

  /** The configurations from which something is chosen. */
  usedIds(): Id[] {
    return [...this.tags.keys()].filter((id) => this.get(id).length);
  }

  isEmpty(): boolean {
    return !this.usedIds().length;
  }

  toEntries(): ReadonlyMap<Id, FlagSet> {
    return new Map(this.usedIds().map((id) => [id, this.tags.get(id)!]));
  }

  withEntries(tags: ReadonlyMap<Id, FlagSet>): ConfigSelection<Id, J> {
    return new ConfigSelection(this.kind, tags);
  }
}

/** Makes the selections of one kind of configuration. */
export function configSelection<Id, J>(kind: ConfigSelectionKind<Id, J>) {
  const make = (tags: readonly (readonly [Id, readonly string[]])[]) =>
    new ConfigSelection(kind, new Map(tags.map(([id, chosen]) => [id, FlagSet.fromArray(chosen)])));
  return {
    makeEmpty: () => make([]),
    fromJson: (json: readonly J[], orgId: string) => make(json.map((it) => kind.read(it, orgId))),
  };
}
