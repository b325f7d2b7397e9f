/** The operations of a string enumeration; its members are properties beside them. */
export class StringEnumOperations<N extends string, K extends string> {
  /** All values in the order of their declaration. */
  readonly values: readonly `${N}.${K}`[];
  private readonly byName: ReadonlyMap<string, `${N}.${K}`>;

  constructor(
    readonly enumName: N,
    names: readonly K[],
    private readonly defaultName?: K,
  ) {
    this.byName = new Map(names.map((name) => [name, `${enumName}.${name}` as const]));
    this.values = [...this.byName.values()];
    Object.assign(this, Object.fromEntries(this.byName));
  }

  getName(value: `${N}.${K}`): K {
    return value.slice(this.enumName.length + 1) as K;
  }

  getValue(name: string): `${N}.${K}` {
    const value = this.byName.get(name);
    if (!value) throw new Error(`${name} is not a name of ${this.enumName}`);
    return value;
  }

  getValueOr<F>(name: string | null | undefined, fallback: F): `${N}.${K}` | F {
    return this.getValueOrUndefined(name) ?? fallback;
  }

  getValueOrUndefined(name: string | null | undefined): `${N}.${K}` | undefined {
    return name ? this.byName.get(name) : undefined;
  }

  /** A name that this version does not know reads as the default, when the enumeration has one. */
  fromJson(json: unknown): `${N}.${K}` {
    return this.fromJsonOr(json, undefined) ?? this.getValue(this.defaultName ?? String(json));
  }

  /** Reads a bare name, or a whole value: the backend writes some enumerations that way, as in "EventType.GENERIC". */
  fromJsonOr<F>(json: unknown, fallback: F): `${N}.${K}` | F {
    return this.byName.get(String(json)) ?? this.values.find((value) => value === json) ?? fallback;
  }

  fromOptionalJson(json: unknown): `${N}.${K}` | undefined {
    return json === undefined || json === null ? undefined : this.fromJson(json);
  }

  toJson(value: `${N}.${K}`): K {
    return this.getName(value);
  }

  toOptionalJson(value: `${N}.${K}` | undefined): K | undefined {
    return value && this.getName(value);
  }
}

export type StringEnum<N extends string, K extends string> = StringEnumOperations<N, K> & { readonly [P in K]: `${N}.${P}` };

/** The union of an enumeration's values: `type LogLevel = EnumValue<typeof LogLevel>`. */
export type EnumValue<E extends { readonly values: readonly string[] }> = E['values'][number];

/**
 * Declares an enumeration whose values are strings like "LogLevel.DEBUG", sent as their bare name:
 * `const LogLevel = stringEnum('LogLevel', ['DEBUG', 'INFO'], 'INFO')`.
 */
export function stringEnum<const N extends string, const K extends string>(
  enumName: N,
  names: readonly K[],
  defaultName?: NoInfer<K>,
): StringEnum<N, K> {
  return new StringEnumOperations(enumName, names, defaultName) as StringEnum<N, K>;
}
