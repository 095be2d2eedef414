import { readFileSync } from 'node:fs';
import type { MiddlewareHandler } from 'hono';
import type { Node, PropertySignature } from 'typescript';
import { isObject } from '@/rules';
import { idOf } from './ids';
import type { Settings } from './settings';

/** A kind of record: the fields that it always has, some with the one value that they may have, and the others. */
type Kind = { known: { name: string; value?: string | false }[]; optional: string[] };

const RECORDS = [
  'src/core/records.ts',
  'src/core/constellationRecords.ts',
  'src/rules/eventLines.ts',
  'src/rules/threads.ts',
];

/** Read from the types themselves, so that no list has to be kept. */
function readKinds(): Kind[] {
  // Loading it takes longer than starting the service, and only tests need it.
  const ts: typeof import('typescript') = require('typescript');
  const read = ({ name, type, questionToken }: PropertySignature) => ({
    name: name.getText(),
    value: type && ts.isLiteralTypeNode(type) && ts.isStringLiteral(type.literal) && type.literal.text,
    isOptional: !!questionToken,
  });
  const kinds: Kind[] = [];
  const visit = (node: Node) => {
    if (ts.isTypeLiteralNode(node)) {
      const fields = node.members.filter(ts.isPropertySignature).map(read);
      kinds.push({
        known: fields.filter(({ isOptional }) => !isOptional),
        optional: fields.filter(({ isOptional }) => isOptional).map(({ name }) => name),
      });
    }
    ts.forEachChild(node, visit);
  };
  for (const file of RECORDS)
    visit(ts.createSourceFile(file, readFileSync(file, 'utf8'), ts.ScriptTarget.Latest, true));
  return kinds.filter(({ known, optional }) => known.length > 0 && optional.length > 0);
}

let kinds: Kind[] | undefined;

/** The same fields for the same seed, in every answer: what is asked for twice stays the same. */
const isChosen = (field: string, seed: number) => idOf(`${field} ${seed}`) < '8';

/** Sends `null` for half of the fields that a record leaves out, as servers may. */
export function withNulls(value: unknown, seed: number | null): unknown {
  if (seed === null || !isObject(value)) return value;
  if (Array.isArray(value)) return value.map((one) => withNulls(one, seed));
  kinds ??= readKinds();
  const missing = kinds
    .filter(({ known }) =>
      known.every((field) => field.name in value && (!field.value || field.value === value[field.name])),
    )
    .flatMap(({ optional }) => optional)
    .filter((field) => value[field] === undefined && isChosen(field, seed));
  return {
    ...Object.fromEntries(Object.entries(value).map(([field, held]) => [field, withNulls(held, seed)])),
    ...Object.fromEntries(missing.map((field) => [field, null])),
  };
}

export const nulls =
  (settings: Settings): MiddlewareHandler =>
  async (c, next) => {
    await next();
    const isJson = c.res.ok && c.res.headers.get('Content-Type')?.includes('json');
    if (settings.nulls !== null && isJson) {
      const answer = withNulls(await c.res.json(), settings.nulls);
      c.res = new Response(JSON.stringify(answer), c.res);
    }
  };
