import type { FlagSet } from '@core/values/flag-set';

/** What tags are called, in the user's language. */
export class TagLabels {
  private constructor(private readonly labels: ReadonlyMap<string, string>) {}

  static fromJson(json: Readonly<Record<string, string>> = {}): TagLabels {
    return new TagLabels(new Map(Object.entries(json)));
  }

  label(tag: string, fallback: string): string;
  label(tag: string, fallback?: string): string | undefined;
  label(tag: string, fallback?: string): string | undefined {
    return this.labels.get(tag) || fallback;
  }

  /** Only the labels of these tags. */
  constrained(tags: FlagSet): TagLabels {
    return new TagLabels(new Map([...this.labels].filter(([tag]) => tags.contains(tag))));
  }

  /** All tags with their labels, to search them. */
  entries(): Iterable<readonly [tag: string, label: string]> {
    return this.labels;
  }
}
