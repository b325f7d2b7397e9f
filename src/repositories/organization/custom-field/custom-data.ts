/*
 * Keeps answers in a map by customId, so a field has at most one. Adding, removing or filling in
 * defaults makes a new collection and leaves the old one as it was, so two states of a form can be
 * compared with equals.
 */
import type { Mergeable } from '@core/forms/merge';
import type { CustomData } from './custom-field.api';
import type { CustomField } from './custom-field';

/** The answers that a booking, a session, a speaker … has for the organiser's own fields. */
export class CustomDataCollection implements Mergeable {
  private constructor(readonly byId: ReadonlyMap<string, CustomData>) {}

  static fromJson(json: readonly CustomData[] = []): CustomDataCollection {
    // If a customId is repeated, the later answer wins; withDefaults builds on this.
    return new CustomDataCollection(new Map(json.map((data) => [data.customId, data])));
  }

  toJson(): readonly CustomData[] {
    return [...this.byId.values()];
  }

  forField({ customId }: CustomField): CustomData | undefined {
    return this.byId.get(customId);
  }

  with(data: CustomData): CustomDataCollection {
    return new CustomDataCollection(new Map(this.byId).set(data.customId, data));
  }

  without({ customId }: CustomField): CustomDataCollection {
    return CustomDataCollection.fromJson(this.toJson().filter((data) => data.customId !== customId));
  }

  withDefaults(fields: readonly CustomField[]): CustomDataCollection {
    const defaults = fields.flatMap((field) => field.makeDefaultData() ?? []);
    // Defaults go first so that given answers overwrite them: lunch '' followed by lunch 'meat'
    // leaves 'meat'. A field without a default adds nothing.
    return CustomDataCollection.fromJson([...defaults, ...this.toJson()]);
  }

  toEntries(): ReadonlyMap<string, CustomData> {
    return this.byId;
  }

  withEntries(byId: ReadonlyMap<string, CustomData>): CustomDataCollection {
    // The map isn't copied, so the caller must not change it afterwards.
    return new CustomDataCollection(byId);
  }

  equals(other: CustomDataCollection): boolean {
    // With equal sizes, a match for each answer on this side leaves no room for extra ones on the
    // other. Order plays no part.
    return this.byId.size === other.byId.size && this.toJson().every((data) => isSame(data, other.byId.get(data.customId)));
  }
}

function isSame(a: CustomData, b: CustomData | undefined): boolean {
  return a.value === b?.value && a.filename === b?.filename && a.tempFileId === b?.tempFileId;
}
