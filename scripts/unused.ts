// Finds what the application declares and nothing but tests and the widget page uses.
import { createCompilerHost, NgtscProgram, readConfiguration } from '@angular/compiler-cli';
import ts from 'typescript';
import type { Sources } from './imports';

/**
 * One message for each declaration that nothing refers to. `files` are the paths of the application's sources. What the sample backend imports
 * from them is used, but a call needs somebody who sends it.
 */
export function unusedFaults(files: readonly string[], sampleBackend: Sources, compilerHost?: ts.CompilerHost): string[] {
  const { options } = readConfiguration('tsconfig.app.json', { typeCheckHostBindings: true });
  const program = new NgtscProgram(files, options, createCompilerHost({ options, tsHost: compilerHost }));
  program.getNgSemanticDiagnostics(files[0]); // adds, for each file with templates, another one that has them as TypeScript
  const compiled = program.compiler.getCurrentProgram();
  const checker = compiled.getTypeChecker();
  const sources = new Set(
    compiled.getSourceFiles().filter(({ fileName }) => files.includes(withoutTemplates(fileName)) && !/\/debug\/widgets\//.test(fileName)),
  );

  const declared: Declaration[] = [];
  const used = new Set<ts.Node>();
  /** Members by those that stand for them where their object is read as another type. */
  const membersBehind = new Map<ts.Node, ts.Node[]>();
  /** The fields of forms that inputs name by `formControlName`, with the feature where they do. */
  const inputs = new Set<string>();

  const refer = (from: ts.Node, symbol = checker.getSymbolAtLocation(from)): void => {
    if (!symbol) return;
    const { declarations = [] } = symbol.flags & ts.SymbolFlags.Alias ? checker.getAliasedSymbol(symbol) : symbol;
    for (const declaration of declarations) if (!isWithin(from, declaration)) used.add(declaration);
  };
  const readAs = (type: ts.Type, other: ts.Type): void => {
    for (const { name, declarations = [] } of type.getProperties())
      for (const it of other.getProperty(name)?.declarations ?? [])
        membersBehind.set(it, [...(membersBehind.get(it) ?? []), ...declarations]);
    const instance = (of: ts.Type) => of.getConstructSignatures()[0]?.getReturnType();
    const [made, otherMade] = [instance(type), instance(other)];
    if (made && otherMade) readAs(made, otherMade);
  };

  const visit = (node: ts.Node): void => {
    if (ts.isImportDeclaration(node) || ts.isExportDeclaration(node)) return;
    if (isDeclaredName(node)) {
      declared.push(node.parent);
      if (ts.isShorthandPropertyAssignment(node.parent)) refer(node, checker.getShorthandAssignmentValueSymbol(node.parent));
      if (ts.isBindingElement(node.parent)) refer(node, checker.getTypeAtLocation(node.parent.parent).getProperty(node.text));
    } else if (ts.isIdentifier(node)) refer(node);
    else if (ts.isElementAccessExpression(node)) {
      const key = checker.getTypeAtLocation(node.argumentExpression);
      const object = checker.getTypeAtLocation(node.expression);
      for (const it of key.isUnion() ? key.types : [key]) if (it.isStringLiteral()) refer(node, object.getProperty(it.value));
    } else if (isInputOfField(node, checker)) {
      const name = checker.getTypeAtLocation(node.right);
      for (const it of name.isUnion() ? name.types : [name]) if (it.isStringLiteral()) inputs.add(`${featureOf(node)} ${it.value}`);
    } else if (ts.isAsExpression(node)) readAs(checker.getTypeAtLocation(withoutCasts(node)), checker.getTypeAtLocation(node));
    else if (ts.isClassLike(node))
      for (const base of node.heritageClauses?.flatMap(({ types }) => types) ?? []) {
        const [type, baseType] = [checker.getDeclaredTypeOfSymbol(checker.getTypeAtLocation(node).symbol), checker.getTypeAtLocation(base)];
        readAs(type, baseType);
        readAs(baseType, type);
      }
    ts.forEachChild(node, visit);
  };
  sources.forEach(visit);
  // What packages declare, they also use. What is abstract may be there to tell classes apart. The loops also visit what they add.
  for (const it of membersBehind.keys()) if (!sources.has(it.getSourceFile()) || isAbstract(it)) used.add(it);
  for (const it of used) membersBehind.get(it)?.forEach((member) => used.add(member));

  const isCall = (node: ts.Node) => checker.getNonNullableType(checker.getTypeAtLocation(node)).symbol?.name === 'Call';
  const signatures = [...used].filter((it) => ts.isPropertySignature(it) || ts.isMethodSignature(it));
  const names = new Set(signatures.map(({ name }) => name.getText()));
  /** The calls that the entity store sends, whose declarations it gets as a whole. */
  const calls = new Set(signatures.filter(isCall).map(({ name }) => name.getText()));
  const memberKey = (it: ts.Node, name: string) => `${it.getSourceFile().fileName} ${name}`;
  const members = new Set(declared.filter(({ parent }) => ts.isObjectLiteralExpression(parent)).map((it) => memberKey(it, it.name.text)));
  /** People write it in several languages, as `mottoSource`. Others read it as `motto`, which the model of the record has, too. */
  const isTextOfModel = (it: Declaration, { parent }: ts.ObjectLiteralExpression) =>
    ts.isCallExpression(parent) && parent.expression.getText() === 'object' && members.has(memberKey(it, `${it.name.text}Source`));
  const isChecked = (it: Declaration): boolean => {
    const literal = it.parent;
    if (!ts.isObjectLiteralExpression(literal)) return isStatementOrMember(it);
    if (isCall(it)) return !calls.has(it.name.text);
    if (isTextOfModel(it, literal)) return true;
    if (isFieldOfForm(it, checker)) return !inputs.has(`${featureOf(it)} ${it.name.text}`);
    const isMade = ts.isReturnStatement(literal.parent) && ts.isFunctionDeclaration(ts.findAncestor(literal, ts.isFunctionLike)!);
    return isMade && !!checker.getTypeAtLocation(it).getCallSignatures().length && !names.has(it.name.text);
  };
  const imported = new Set(
    [...sampleBackend]
      .filter(([file]) => !file.endsWith('.test.ts'))
      .flatMap(([, text]) =>
        [...text.matchAll(/^import (?:type )?{([^}]*)} from '[./]+\/src\//gm)].flatMap(([, names = '']) => names.match(/\w+/g) ?? []),
      ),
  );
  return declared
    .filter(
      (it) =>
        !used.has(it) &&
        !(ts.isSourceFile(it.parent) && imported.has(it.name.text)) &&
        !/\.ngtypecheck\.|\/debug\//.test(it.getSourceFile().fileName) &&
        isChecked(it),
    )
    .map((it) => `${it.getSourceFile().fileName.replace(/.*?(?=src\/)/, '')}: nothing but tests uses '${it.name.text}'.`);
}

type Declaration = ts.NamedDeclaration & { readonly name: ts.Identifier };

function isDeclaredName(node: ts.Node): node is ts.Identifier & { readonly parent: Declaration } {
  const { parent } = node;
  return (
    ts.isIdentifier(node) &&
    (parent as ts.NamedDeclaration).name === node &&
    !ts.isPropertyAccessExpression(parent) &&
    !ts.isMetaProperty(parent)
  );
}

/** Whether a template says there which field of a form an input belongs to. */
function isInputOfField(node: ts.Node, checker: ts.TypeChecker): node is ts.BinaryExpression {
  return (
    ts.isBinaryExpression(node) &&
    ts.isPropertyAccessExpression(node.left) &&
    node.left.name.text === 'name' &&
    checker.getTypeAtLocation(node.left.expression).symbol?.name === 'FormControlName'
  );
}

/** Whether it is a `Field` of a `RecordForm` that needs an input in a template. Those of the console's cards say how they look. */
function isFieldOfForm(it: Declaration, checker: ts.TypeChecker): boolean {
  const type = checker.getTypeAtLocation(it);
  const isFunction = (name: string) => {
    const member = type.getProperty(name);
    return !!member && !!checker.getTypeOfSymbol(member).getCallSignatures().length;
  };
  const isInstance = !!(type.symbol && type.symbol.flags & ts.SymbolFlags.Class);
  return !isInstance && isFunction('read') && isFunction('send') && !type.getProperty('look');
}

/** The folder with all of a feature, as in "src/features/groups". */
function featureOf(node: ts.Node): string {
  return /src\/[^/]+(\/[^/]+)?/.exec(node.getSourceFile().fileName)![0];
}

function isStatementOrMember(it: Declaration): boolean {
  return (
    (ts.isDeclarationStatement(it) && !ts.isModuleDeclaration(it)) ||
    ts.isVariableDeclaration(it) ||
    (ts.isClassElement(it) && !isAbstract(it)) ||
    (ts.isParameter(it) && ts.isParameterPropertyDeclaration(it, it.parent))
  );
}

function isAbstract(it: ts.Node): boolean {
  return ts.canHaveModifiers(it) && !!ts.getModifiers(it)?.some(({ kind }) => kind === ts.SyntaxKind.AbstractKeyword);
}

/** Whether something refers to itself, as a component does in its template. */
function isWithin(node: ts.Node, declaration: ts.Node): boolean {
  const [from, to] = [node.getSourceFile().fileName, declaration.getSourceFile().fileName];
  if (from === to) return !ts.isVariableDeclaration(declaration) && node.pos >= declaration.pos && node.end <= declaration.end;
  return ts.isClassLike(declaration) && withoutTemplates(from) === to;
}

function withoutTemplates(path: string): string {
  return path.replace('.ngtypecheck.', '.');
}

function withoutCasts(node: ts.Node): ts.Node {
  return ts.isAsExpression(node) || ts.isParenthesizedExpression(node) ? withoutCasts(node.expression) : node;
}
