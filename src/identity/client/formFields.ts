// Part of the identity service's client for others to use: the app's own screens draw fixed forms.
import {
  extractReloadCaptchaLinkText,
  getFormFieldWithName,
  getMetadata,
  getProperties,
  type SirenEntity,
  type SirenField,
  type SirenLink,
} from './sirenUtils';

/**
 * The `id` goes back to the service as `captchaId`; the links give the addresses of the image and
 * the sound.
 */
type CaptchaData = Readonly<{ id?: string; links?: readonly SirenLink[] }>;
/**
 * `zelIdForm` and `captchaData` are read here. The other members are handed on to the field
 * components unchanged.
 */
type FormProps = Readonly<{
  zelIdForm: SirenEntity;
  captchaData?: CaptchaData | null;
  validateFormField?: unknown;
  loadCaptcha?: unknown;
  handleCancelCaptcha?: unknown;
  cancelButtonLabel?: string;
}>;

/** What a screen needs to draw one field: its type, and what the field's component takes. */
type FormField = [type: string, props: Record<string, unknown>];

/**
 * Gives an empty string when there is no captcha, no link of that relation or no address in it.
 */
const linkOf = ({ captchaData }: FormProps, relation: string) =>
  captchaData?.links?.find(({ rel }) => rel?.includes(relation))?.href ?? '';

type Extra = (props: FormProps, options: unknown) => Record<string, unknown>;
const validated: Extra = ({ validateFormField }) => ({ validateFormField });

/**
 * The table also decides which types are drawn: a field whose type has no entry here is left out,
 * apart from submit, which is handled before the lookup.
 */
const extrasOfType: Readonly<Record<string, Extra>> = {
  checkbox: validated,
  password: validated,
  email: validated,
  text: validated,
  // Adds nothing, but the entry must exist, or hidden fields and their values would drop out of
  // the form.
  hidden: () => ({}),
  select: ({ validateFormField }, values) => ({ values, validateFormField }),
  captcha: (props) => ({
    loadCaptcha: props.loadCaptcha,
    validateFormField: props.validateFormField,
    handleCancelCaptcha: props.handleCancelCaptcha,
    cancelButtonLabel: props.cancelButtonLabel,
    reloadCaptchaLinkText: extractReloadCaptchaLinkText(props.zelIdForm),
    captchaImageUrl: linkOf(props, 'captchaImage'),
    captchaAudioUrl: linkOf(props, 'captchaAudio'),
  }),
};

/** The fields of a form in the order in which its description names them. */
export const buildFormFields = (props: FormProps): FormField[] =>
  (getMetadata(props.zelIdForm)?.entities ?? []).flatMap((description, key): FormField[] => {
    const field = getProperties(description);
    // The description doesn't hold the input type. It comes from the field of that name in the
    // form's first action.
    const type = field.target && getFormFieldWithName(props.zelIdForm, field.target)?.type;
    if (!type) return [];
    // `flatMap` removes one level of nesting, hence the double brackets: the outer array goes and
    // the pair stays. An empty array leaves the field out.
    if (type === 'submit') return [[type, { value: field.label?.code }]];
    // The type comes from the service, so a name such as `constructor` must not find what plain
    // objects inherit.
    const extras = Object.hasOwn(extrasOfType, type) && extrasOfType[type];
    if (!extras) return [];
    const common = {
      businessRules: field.businessrules,
      errorMessage: field.errorMessage,
      id: field.target,
      key,
      label: field.label?.code,
      help: field.help?.code ?? '',
      validation: field.validation ?? [],
      validated: field.validated,
      defaultValue: field.value,
    };
    // The extras come last and would win over a common prop of the same name.
    return [[type, { ...common, ...extras(props, field.options) }]];
  });

type FormElement = { id: string; type?: string; checked?: boolean; value?: unknown };

/**
 * Elements are keyed by `id`; if two share one, the later counts. Without a target the result is
 * empty.
 */
export const getFormData = ({ target }: { target?: ArrayLike<FormElement> | null }): Record<string, unknown> =>
  Object.fromEntries(
    Array.from(target ?? [], ({ id, type, checked, value }) => [id, type === 'checkbox' ? checked : value]),
  );

export function buildRequestBody(
  fields: readonly SirenField[],
  rawFormData: Readonly<Record<string, unknown>>,
  { captchaData }: { captchaData?: CaptchaData | null } = {},
): Record<string, unknown> {
  // The fields pick the names, so other inputs are dropped: fields `a` and `b` with data `a` and
  // `c` give `a`, and `b` as undefined.
  const body = Object.fromEntries(fields.map(({ name }) => [name, rawFormData[name]]));
  // Added last, so it replaces a form field that is also called `captchaId`.
  return captchaData?.id ? { ...body, captchaId: captchaData.id } : body;
}
