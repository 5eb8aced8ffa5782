import type { validation, ValidationProperty, ValidationRule } from './SignUpValidation';

/** The values to check, by field name: texts, and a flag for the terms. */
export type FormData = Readonly<Record<string, string | boolean>>;
type RuleTable = typeof validation;

/** The text of another field that a rule names; nothing while it is empty. */
const textOf = (formData: FormData, field: unknown) => formData[field as string] as string | undefined;

/** Whether a value breaks one rule, by the kind of the rule. */
const breaks: Record<string, (value: string, rule: never, formData: FormData) => unknown> = {
  required: (value) => !value,
  maxlength: (value, longest: number) => value.length > longest,
  minlength: (value, shortest: number) => value.length < shortest,
  pattern: (value, pattern: string) => !new RegExp(pattern).test(value),
  notpattern: (value, pattern: string) => new RegExp(pattern).test(value),
  mustmatch: (value, field: string, formData) => textOf(formData, field) && textOf(formData, field) !== value,
  mustmatchcaseinsensitive: (value, field: string, formData) =>
    textOf(formData, field) && textOf(formData, field)!.toLowerCase() !== value.toLowerCase(),
  // Of a name of one letter, nobody would find a password without it.
  mustnotcontainmatchedgroup: (value, { field }: { field: string }, formData) =>
    (textOf(formData, field) ?? '').length > 1 && value.toLowerCase().includes(textOf(formData, field)!.toLowerCase()),
  mustbeequal: (value, wanted: unknown) => value !== wanted,
};

function validateField(value: string, properties: readonly ValidationProperty[], formData: FormData): ValidationRule[] {
  if (value === '' && !properties.some(({ type }) => type === 'required')) return [];
  return properties.flatMap(
    ({ type, rules }) => rules.find((rule) => breaks[type]?.(value, rule.value as never, formData)) ?? [],
  );
}

/**
 * The rules that the values break: by field in the order given, then as the table has them, one for each property. What
 * can't be checked counts as kept: the service has the last word.
 */
export function validateFormField(formData: FormData, table: RuleTable): ValidationRule[] {
  try {
    return Object.entries(formData).flatMap(([name, value]) => {
      const description = table.entities[0]!.entities.find(({ properties }) => properties.target === name);
      return validateField(value as string, description?.properties.validation ?? [], formData);
    });
  } catch {
    return [];
  }
}

/** The first broken rule, which is the one to show. Without one, an empty list. */
export const getValidationError = (formData: FormData, table: RuleTable): Partial<ValidationRule> =>
  validateFormField(formData, table)[0] ?? ([] as Partial<ValidationRule>);
