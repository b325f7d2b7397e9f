// The rules for who may import whom in src/ and sample-backend/. docs/architecture.md and sample-backend/README.md show the layers.
import { posix } from 'node:path';
import ts from 'typescript';

/** The text of each TypeScript file, by its path below its root. */
export type Sources = ReadonlyMap<string, string>;

/** The layers of each root, lowest first: each imports only from itself and from those before it. */
const layers = {
  src: ['core', 'repositories', 'ui-kit', 'navigation', 'features', 'admin', 'debug', 'app'],
  'sample-backend': ['world', 'server', 'records', 'features', 'controls'],
};
type Root = keyof typeof layers;

/** One message for each import that breaks a rule, and for each import cycle. */
export function importFaults(sources: Sources, root: Root): string[] {
  const wallFaults = [...sources].flatMap(([file, text]) =>
    ts.preProcessFile(text).importedFiles.flatMap(({ fileName: specifier }) => {
      const target = resolve(file, specifier);
      const fault = target && wallFault(root, file, target, specifier.startsWith('.'));
      return fault ? [`${root}/${file} imports '${specifier}': ${fault}`] : [];
    }),
  );
  return [
    ...wallFaults,
    ...circles(sources).map((files) => `These of ${root}/ import each other in a circle at run time: ${files.join(' → ')}`),
  ];
}

/** The path below the root without ".ts"; undefined for a package. */
function resolve(file: string, specifier: string): string | undefined {
  if (specifier.startsWith('.')) return posix.join(posix.dirname(file), specifier);
  return layers.src.some((layer) => specifier.startsWith(`@${layer}/`)) ? specifier.slice(1) : undefined;
}

function wallFault(root: Root, file: string, target: string, isRelative: boolean): string | undefined {
  const [from, to] = [placeOf(file), placeOf(target)];
  const order: readonly string[] = layers[root];
  // Files in no layer put the layers together.
  if (!order.includes(from.layer)) return undefined;
  if (order.indexOf(to.layer) > order.indexOf(from.layer)) return `'${from.layer}' lies below '${to.layer}'.`;
  if (root !== 'src') return undefined;
  if (to.feature && !to.isShared) {
    if (from.feature !== to.feature && from.layer !== 'app') return `only the folder shared/ of '${to.feature}' is open to others.`;
    if (from.isShared) return 'the folder shared/ imports nothing else of its feature.';
  }
  if (isRelative && (from.layer !== to.layer || from.feature !== to.feature)) return `write '@${target}'.`;
  return undefined;
}

function placeOf(path: string): { readonly layer: string; readonly feature?: string; readonly isShared?: boolean } {
  const [layer = '', feature, folder] = path.split('/');
  return layer === 'features' ? { layer, feature, isShared: folder === 'shared' } : { layer };
}

/** Each cycle begins and ends with the same file. */
function circles(sources: Sources): string[][] {
  const found: string[][] = [];
  const visited = new Set<string>();
  const visit = (file: string, trail: readonly string[]) => {
    if (trail.includes(file)) found.push([...trail.slice(trail.indexOf(file)), file]);
    const text = sources.get(file);
    if (visited.has(file) || text === undefined) return;
    visited.add(file);
    for (const specifier of runTimeImports(text)) {
      const target = resolve(file, specifier);
      if (target) visit(`${target}.ts`, [...trail, file]);
    }
  };
  for (const file of sources.keys()) if (!file.endsWith('.d.ts')) visit(file, []);
  return found;
}

/** The imports that run before the file does: excludes type-only imports, which lint marks, and dynamic `import()`. */
function runTimeImports(text: string): Set<string> {
  const isOfTypes = (node: ts.ImportDeclaration | ts.ExportDeclaration): boolean => {
    const clause = ts.isImportDeclaration(node) ? node.importClause : node;
    const names = ts.isImportDeclaration(node) ? node.importClause?.namedBindings : node.exportClause;
    if (clause?.isTypeOnly) return true;
    const elements = names && (ts.isNamedImports(names) || ts.isNamedExports(names)) ? [...names.elements] : [];
    return elements.length > 0 && elements.every((it) => it.isTypeOnly);
  };
  const specifiers = ts
    .createSourceFile('file.ts', text, ts.ScriptTarget.ESNext)
    .statements.filter((statement) => ts.isImportDeclaration(statement) || ts.isExportDeclaration(statement))
    .flatMap((it) => (it.moduleSpecifier && ts.isStringLiteral(it.moduleSpecifier) && !isOfTypes(it) ? [it.moduleSpecifier.text] : []));
  return new Set(specifiers);
}
