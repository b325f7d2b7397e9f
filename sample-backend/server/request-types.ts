import { pathToFileURL } from 'node:url';
import ts from 'typescript';

/** A type, as data. */
export type Shape =
  | { readonly kind: 'any' | 'string' | 'number' | 'undefined' }
  | { readonly kind: 'literal'; readonly value: unknown }
  | { readonly kind: 'union' | 'intersection'; readonly of: readonly Shape[] }
  | { readonly kind: 'object' | 'list'; readonly fields: Readonly<Record<string, Shape>>; readonly entry?: Shape };

export interface RequestTypes {
  /** By the url of their call. */
  readonly shapes: Readonly<Record<string, Shape>>;
  /** All files that the types depend on. */
  readonly sources: readonly string[];
}

/** Asks the compiler for the request type of every call that the files export. */
export async function readRequestTypes(root: string, files: readonly string[]): Promise<RequestTypes> {
  const program = compile(root, files);
  const checker = program.getTypeChecker();
  const shapes: Record<string, Shape> = {};

  /** The url comes from a call's runtime value, the request from its type. Calls are exported alone or inside objects. */
  function findCalls(value: unknown, type: ts.Type): void {
    if (typeof value !== 'object' || !value) return;
    const types = type.getProperty('types');
    if (types && 'url' in value) {
      const [signature] = checker.getTypeOfSymbol(types).getNonNullableType().getCallSignatures();
      shapes[String(value.url)] = shapeOf(checker, signature!.getTypeParameterAtPosition(0));
    } else if (Object.getPrototypeOf(value) === Object.prototype)
      for (const field of type.getProperties()) findCalls(Reflect.get(value, field.name), checker.getTypeOfSymbol(field));
  }

  for (const file of files) {
    const values: Record<string, unknown> = await import(pathToFileURL(file).href);
    for (const symbol of checker.getExportsOfModule(checker.getSymbolAtLocation(program.getSourceFile(file)!)!))
      if (values[symbol.name]) findCalls(values[symbol.name], checker.getTypeOfSymbol(symbol));
  }
  return { shapes, sources: program.getSourceFiles().flatMap((it) => (program.isSourceFileDefaultLibrary(it) ? [] : it.fileName)) };
}

/** Without the types of packages, which no request uses and which take seconds to read. */
function compile(root: string, files: readonly string[]): ts.Program {
  const { config } = ts.readConfigFile(`${root}tsconfig.json`, ts.sys.readFile);
  const { options } = ts.parseJsonConfigFileContent(config, ts.sys, root, { lib: ['lib.es2023.d.ts'], types: [] });
  const host = ts.createCompilerHost(options);
  return ts.createProgram(files, options, { ...host, fileExists: (file) => !file.includes('/node_modules/') && host.fileExists(file) });
}

/** A recursive type is checked on its first level only. */
function shapeOf(checker: ts.TypeChecker, type: ts.Type, outer: readonly ts.Type[] = []): Shape {
  const is = (flags: ts.TypeFlags) => !!(type.flags & flags);
  const inner = (it: ts.Type) => shapeOf(checker, it, [...outer, type]);

  if (is(ts.TypeFlags.Any | ts.TypeFlags.Unknown) || outer.includes(type)) return { kind: 'any' };
  if (type.isUnion()) return { kind: 'union', of: type.types.map(inner) };
  if (type.isIntersection()) return { kind: 'intersection', of: type.types.map(inner) };
  if (type.isLiteral()) return { kind: 'literal', value: type.value };
  if (is(ts.TypeFlags.BooleanLiteral)) return { kind: 'literal', value: checker.typeToString(type) === 'true' };
  if (is(ts.TypeFlags.Null)) return { kind: 'literal', value: null };
  if (is(ts.TypeFlags.StringLike)) return { kind: 'string' };
  if (is(ts.TypeFlags.NumberLike)) return { kind: 'number' };
  if (is(ts.TypeFlags.VoidLike | ts.TypeFlags.Never)) return { kind: 'undefined' };

  const isList = checker.isArrayType(type) || checker.isTupleType(type);
  const fields = type.getProperties().filter(({ name }) => !isList || /^\d+$/.test(name));
  const entry = isList ? type.getNumberIndexType() : type.getStringIndexType();
  return {
    kind: isList ? 'list' : 'object',
    fields: Object.fromEntries(fields.map((field) => [field.name, inner(checker.getTypeOfSymbol(field))])),
    entry: entry && inner(entry),
  };
}
