import { OrgSubMarkId } from '@core/ids/org-ids';
import { FlagSet } from '@core/values/flag-set';
import { SubMarksJson } from './tag-select.api';

/** The sub-marks that were chosen for a product or a product search, by the configuration that offers them. */
export class SubMarkSelection {
  private constructor(private readonly subMarks: ReadonlyMap<OrgSubMarkId, FlagSet>) {}

  static makeEmpty(): SubMarkSelection {
    return new SubMarkSelection(new Map());
  }

  static fromJson(json: readonly SubMarksJson[], orgId: string): SubMarkSelection {
    return new SubMarkSelection(
      new Map(
        json.map(({ catalogId, subMarkConfigId, subMarks }) => [
          OrgSubMarkId.make(orgId, catalogId, subMarkConfigId),
          FlagSet.fromArray(subMarks),
        ]),
      ),
    );
  }

  toJson(): SubMarksJson[] {
    return [...this.subMarks].map(([{ catalogId, subMarkId }, subMarks]) => ({
      catalogId,
      subMarkConfigId: subMarkId,
      subMarks: subMarks.toArray(),
    }));
  }

  get(id: OrgSubMarkId): readonly string[] {
    return this.subMarks.get(id)?.toArray() ?? [];
  }

  withUpdated(id: OrgSubMarkId, subMarks: readonly string[]): SubMarkSelection {
    return new SubMarkSelection(new Map(this.subMarks).set(id, FlagSet.fromArray(subMarks)));
  }

  withToggled(id: OrgSubMarkId, subMark: string, on: boolean): SubMarkSelection {
    return this.withUpdated(id, FlagSet.fromArray(this.get(id)).withToggled(subMark, on).toArray());
  }

  /** The configurations from which something is chosen. */
  usedIds(): OrgSubMarkId[] {
    return [...this.subMarks.keys()].filter((id) => this.get(id).length);
  }

  isEmpty(): boolean {
    return !this.usedIds().length;
  }

  equals(other: SubMarkSelection): boolean {
    return (
      this.subMarks.size === other.subMarks.size && [...this.subMarks].every(([id, subMarks]) => other.subMarks.get(id)?.equals(subMarks))
    );
  }
}
