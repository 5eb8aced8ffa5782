import type { ValidationProperty, ValidationRule } from './sirenUtils';

type FormData = Readonly<Record<string, unknown>>;
type Matched = { field: string; match: string };

/** Gives the rule whose code is reported, or nothing when the value passes. */
type Test = (value: unknown, rules: readonly ValidationRule[], formData: FormData) => ValidationRule | undefined;

const isEmpty = (value: unknown) => value === null || value === undefined || value === '';
const textOf = (value: unknown) => (value ?? '') as string;

/** For groups that report their first rule, whichever one failed. */
const firstRuleWhen =
  (hasFailed: (value: unknown, rules: readonly ValidationRule[], formData: FormData) => boolean): Test =>
  (value, rules, formData) =>
    hasFailed(value, rules, formData) ? rules[0] : undefined;

const isMatched = (value: unknown, rule: ValidationRule) => new RegExp(rule.value as string).test(textOf(value));

/** Compares with the first of the named fields that is filled in. */
const differsFromField = (read: (text: string) => string) =>
  firstRuleWhen((value, rules, formData) => {
    const filledIn = rules.map((rule) => formData[rule.value as string]).find((other) => !isEmpty(other));
    return filledIn !== undefined && read(textOf(filledIn)) !== read(textOf(value));
  });

function containsMatchedGroup(text: string, { code, value }: ValidationRule, formData: FormData): boolean {
  const { field, match } = value as Matched;
  const other = textOf(formData[field]);
  const found = other && new RegExp(match).exec(other);
  if (!found) return false;
  return text.includes(other) || Boolean(code.includes('email.localpart') && found[1] && text.includes(found[1]));
}

const tests: Readonly<Record<string, Test>> = {
  required: firstRuleWhen(isEmpty),
  inlist: firstRuleWhen((value, [first]) => !(first!.value as unknown[]).includes(value)),
  maxlength: firstRuleWhen((value, [first]) => textOf(value).length > Number(first!.value)),
  minlength: firstRuleWhen((value, [first]) => textOf(value).length < Number(first!.value)),
  pattern: (value, rules) => rules.find((rule) => !isMatched(value, rule)),
  notpattern: (value, rules) => rules.find((rule) => isMatched(value, rule)),
  mustmatch: differsFromField((text) => text),
  mustmatchcaseinsensitive: differsFromField((text) => text.toLowerCase()),
  mustnotcontain: firstRuleWhen((value, rules, formData) =>
    rules.some((rule) => {
      const other = textOf(formData[rule.value as string]);
      return other !== '' && textOf(value).includes(other);
    }),
  ),
  mustnotcontainmatchedgroup: firstRuleWhen((value, rules, formData) =>
    rules.some((rule) => containsMatchedGroup(textOf(value), rule, formData)),
  ),
  mustbeequal: firstRuleWhen((value, [first]) => value !== first!.value),
};

/**
 * The codes of the rules that a field's value breaks, by the rules that the form brought along. An optional field may
 * stay empty.
 */
export function validateFormFieldData(
  fieldValue: unknown,
  validationProperties: readonly ValidationProperty[],
  formData: FormData,
): string[] {
  if (isEmpty(fieldValue) && !validationProperties.some(({ type }) => type === 'required')) return [];
  return validationProperties.flatMap(({ type, rules }) => {
    const broken = Object.hasOwn(tests, type) && tests[type]!(fieldValue, rules, formData);
    return broken ? [broken.code] : [];
  });
}
