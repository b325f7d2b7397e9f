// Finds what the application declares and nothing but tests uses.
import ts from 'typescript';
import type { Sources } from './imports';

/** One message for each declaration in src/ whose name stands nowhere else. `others` are further files with callers, such as templates. */
export function unusedFaults(sources: Sources, others: Sources): string[] {
  const files = [...sources].filter(isNoTest);
  const counts = new Map<string, number>();
  for (const [, text] of [...files, ...[...others].filter(isNoTest)])
    for (const [name] of withoutComments(text).matchAll(/[\w$]+/g)) counts.set(name, (counts.get(name) ?? 0) + 1);
  // The callers of the developers' tools are developers, in the browser's console.
  return files
    .filter(([file]) => !file.startsWith('debug/'))
    .flatMap(([file, text]) =>
      declaredIn(text)
        .filter((name) => counts.get(name) === 1)
        .map((name) => `src/${file}: nothing but tests uses '${name}'.`),
    );
}

function isNoTest([file]: readonly [string, string]): boolean {
  return !/\.(test|testing|d)\.ts$/.test(file);
}

function withoutComments(text: string): string {
  return text.replace(/\/\*[\s\S]*?\*\/|(?<!:)\/\/.*/g, '');
}

function declaredIn(text: string): string[] {
  const names: string[] = [];
  const visit = (node: ts.Node): void => {
    const isDeclaration =
      ts.isDeclarationStatement(node) || ts.isVariableDeclaration(node) || (ts.isClassElement(node) && !isForFramework(node));
    if (isDeclaration && node.name && ts.isIdentifier(node.name)) names.push(node.name.text);
    ts.forEachChild(node, visit);
  };
  visit(ts.createSourceFile('file.ts', text, ts.ScriptTarget.ESNext, true));
  return names;
}

/** Packages call what is declared in one of their classes or interfaces. */
function isForFramework(member: ts.ClassElement): boolean {
  const isOverride = ts.canHaveModifiers(member) && ts.getModifiers(member)?.some(({ kind }) => kind === ts.SyntaxKind.OverrideKeyword);
  const { heritageClauses } = member.parent as ts.ClassLikeDeclaration;
  return !!isOverride || !!heritageClauses?.some(({ token }) => token === ts.SyntaxKind.ImplementsKeyword);
}
