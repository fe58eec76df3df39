/*
 * Plays the GraphQL server for the sandbox without a real schema: plain functions supply the root
 * fields, and the document decides what is kept of their values. `answer` parses and checks the
 * document, `run` calls the function of each root field, and `cut` walks the value and the
 * selection side by side. A `Refusal` becomes part of the answer, whereas `Missing` ends the
 * request, because it means that the document is faulty or the sandbox lacks something. Nothing is
 * remembered between calls, but the caller's `errors` array is filled in place.
 */
import type { DocumentNode, FieldNode, OperationDefinitionNode, SelectionSetNode, VariableDefinitionNode } from 'graphql';
import {
  buildSchema,
  KnownFragmentNamesRule,
  NoFragmentCyclesRule,
  NoUndefinedVariablesRule,
  NoUnusedFragmentsRule,
  NoUnusedVariablesRule,
  parse,
  UniqueArgumentNamesRule,
  UniqueFragmentNamesRule,
  UniqueInputFieldNamesRule,
  UniqueOperationNamesRule,
  UniqueVariableNamesRule,
  validate,
  valueFromASTUntyped,
} from 'graphql';
import type { Call, Operation, Wire } from './call';
import { Missing, Refusal } from './call';

type Record_ = Record<string, Wire>;

/** A refusal in the operation's own field, where documents look for it. */
const refusal = (error: Refusal): Record_ => ({ errorCode: error.code, errorMessage: error.message, details: error.details });

// Checks that every GraphQL service makes, whatever its schema.
const anySchema = buildSchema('type Query { any: String }');
/**
 * These rules look at the document alone. Rules that compare fields or types with the schema can't
 * join them, because `anySchema` has a single dummy field and real documents would fail.
 */
const rules = [
  KnownFragmentNamesRule,
  NoFragmentCyclesRule,
  NoUndefinedVariablesRule,
  NoUnusedFragmentsRule,
  NoUnusedVariablesRule,
  UniqueArgumentNamesRule,
  UniqueFragmentNamesRule,
  UniqueInputFieldNamesRule,
  UniqueOperationNamesRule,
  UniqueVariableNamesRule,
];

/**
 * Answers a GraphQL request with only the fields that its document selects. A refusal goes into the list of errors if there is one,
 * otherwise into its field.
 */
export function answer(name: string, operation: Operation, text: string, variables: Record_, call: Call, errors?: Wire[]): Record_ {
  const document = parse(text);
  const [fault] = validate(anySchema, document, rules);
  if (fault) throw new Missing(`${name} would be refused: ${fault.message}`);
  const operations = document.definitions.filter((each) => each.kind === 'OperationDefinition');
  // Checked before any root field runs, so a request with a missing variable can't change the
  // world first.
  const missing = operations.flatMap(({ variableDefinitions = [] }) => variableDefinitions).find((each) => isMissing(each, variables));
  if (missing) throw new Missing(`${name} would be refused: it needs "$${missing.variable.name.value}".`);
  const results = operations.map(
    (each) => [each.name?.value ?? name, run(name, operation, document, each, variables, call, errors)] as const,
  );
  // Several operations in one document answer under their own names. A single operation answers directly.
  return results.length === 1 ? results[0]![1] : Object.fromEntries(results);
}

/**
 * For `$id: ID!`, both `{}` and `{ id: null }` count as missing, but 0, false and an empty text
 * count as given. A default value also satisfies the check.
 */
const isMissing = ({ type, defaultValue, variable }: VariableDefinitionNode, variables: Record_) =>
  type.kind === 'NonNullType' && !defaultValue && (variables[variable.name.value] ?? null) === null;

function run(
  name: string,
  operation: Operation,
  document: DocumentNode,
  definition: OperationDefinitionNode,
  variables: Record_,
  call: Call,
  errors?: Wire[],
) {
  const data: Record_ = {};
  for (const field of fieldsOf(definition.selectionSet, document)) {
    const resolve = operation[field.name.value];
    if (!resolve) throw new Missing(`${name}: the sandbox has no root field "${field.name.value}"`);
    // Values are taken without types: `(id: $id, cabin: ECONOMY)` with `{ id: '7' }` gives `{ id:
    // '7', cabin: 'ECONOMY' }`.
    const args = Object.fromEntries((field.arguments ?? []).map((each) => [each.name.value, valueFromASTUntyped(each.value, variables)]));
    const key = field.alias?.value ?? field.name.value;
    try {
      data[key] = cut(resolve(args, call), field.selectionSet, document, `${name}: ${field.name.value}`);
    } catch (error) {
      // Other errors, such as `Missing` or `Status`, end the whole request. A refusal costs its
      // own field alone, and the remaining root fields still run.
      if (!(error instanceof Refusal)) throw error;
      data[key] = errors ? null : cutRefusal(refusal(error), field.selectionSet, document);
      errors?.push({ message: error.message, ...(error.code && { code: error.code }) });
    }
  }
  return data;
}

/**
 * Documents also select fields of a success, which a refusal lacks, so these become null here
 * instead of raising `Missing` as in `cut`. For example, `{ errorCode locator }` gives the code
 * and `locator: null`.
 */
const cutRefusal = (value: Record_, selection: SelectionSetNode | undefined, document: DocumentNode) =>
  Object.fromEntries((selection ? fieldsOf(selection, document) : []).map(({ name }) => [name.value, value[name.value] ?? null]));

/** The selected fields, including those of fragments that match one of the record's types. */
function fieldsOf(selection: SelectionSetNode, document: DocumentNode, types: readonly string[] = []): FieldNode[] {
  // This recursion ends because `NoFragmentCyclesRule` has already turned away fragments that
  // contain themselves.
  return selection.selections.flatMap((each) => {
    if (each.kind === 'Field') return [each];
    const fragment =
      each.kind === 'InlineFragment'
        ? each
        : document.definitions.find((other) => other.kind === 'FragmentDefinition' && other.name.value === each.name.value);
    if (fragment?.kind !== 'InlineFragment' && fragment?.kind !== 'FragmentDefinition')
      throw new Missing(`the document lacks the fragment "${each.kind === 'FragmentSpread' ? each.name.value : ''}"`);
    const on = fragment.typeCondition?.name.value;
    // Without known types every fragment counts. With `['Bus', 'Vehicle']`, `... on Vehicle` is
    // kept and `... on Car` is skipped.
    return types.length && on && !types.includes(on) ? [] : fieldsOf(fragment.selectionSet, document, types);
  });
}

/** The record's type and the interfaces that it implements. Only records that documents tell apart by type name them. */
const typesOf = ({ __typename, __interfaces = [] }: Record_): string[] => (__typename ? [__typename, ...__interfaces] : []);

function cut(value: Wire, selection: SelectionSetNode | undefined, document: DocumentNode, path: string): Wire {
  if (value === null || value === undefined) return null;
  if (Array.isArray(value)) return value.map((each) => cut(each, selection, document, path) as unknown);
  // A value without a selection passes whole, even if it is an object.
  if (!selection) return value;
  if (typeof value !== 'object') throw new Missing(`${path} is no record, but the document selects fields of it`);
  const record = value as Record_;
  const result: Record_ = {};
  for (const field of fieldsOf(selection, document, typesOf(record))) {
    const name = field.name.value;
    const key = field.alias?.value ?? name;
    // A record without a type name answers with the last part of its path, such as `flights` for
    // `trip.flights`. For other names the key must exist in the record: an undefined value becomes
    // null, but an absent key is reported.
    if (name === '__typename') result[key] = record[name] ?? path.split(/[.: ]/).pop();
    else if (!(name in record)) throw new Missing(`${path} has no field "${name}" in the sandbox`);
    else result[key] = merge(result[key], cut(record[name], field.selectionSet, document, `${path}.${name}`));
  }
  return result;
}

/** Merges a field that two fragments select, so that it contains what either of them selects. */
function merge(before: Wire, now: Wire): Wire {
  // Items are paired by position, which fits because both lists were cut from the same field.
  if (Array.isArray(before) && Array.isArray(now)) return now.map((each, i) => merge(before[i], each) as unknown);
  // The first selection of a field has nothing before it and is returned as it is. If one fragment
  // selects `seat { row }` and another `seat { letter }`, the second pass keeps both.
  if (!before || typeof before !== 'object' || !now || typeof now !== 'object') return now;
  const both = { ...(before as Record_) };
  for (const [key, value] of Object.entries(now as Record_)) both[key] = merge(both[key], value);
  return both;
}
