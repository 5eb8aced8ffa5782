import { zelIdResponseConstants } from './zelIdConstants';

const { entityTypes, actionNames, classNames } = zelIdResponseConstants;

export type SirenField = Readonly<{ name: string; type?: string; value?: unknown }>;
type SirenAction = Readonly<{ name?: string; href?: string; fields?: readonly SirenField[] }>;
export type SirenLink = Readonly<{ id?: string; rel?: readonly string[]; href?: string }>;
type SirenError = Readonly<{ code?: string; target?: string }>;
type Coded = Readonly<{ code?: string; message?: string }>;

/** One rule of a form field. What `value` is depends on the type of the group that it stands in. */
export type ValidationRule = Readonly<{ value?: unknown; code: string }>;
export type ValidationProperty = Readonly<{ type: string; rules: readonly ValidationRule[] }>;

export type SirenProperties = Readonly<{
  type?: string;
  href?: string;
  access_token?: string;
  captchaId?: string;
  errors?: Readonly<{ categoryErrors?: readonly SirenError[]; fieldErrors?: readonly SirenError[] }>;
  // Of the description of a form
  actiontitle?: Coded;
  actionsubmit?: Coded;
  text?: readonly Readonly<{ position?: string; code?: string }>[];
  // Of the description of a field; `target` is the field's name
  target?: string;
  label?: Coded;
  help?: Coded;
  validation?: readonly ValidationProperty[];
  validated?: unknown;
  value?: unknown;
  errorMessage?: unknown;
  businessrules?: unknown;
  options?: unknown;
}>;

/** An answer of the identity service. Its first class says what comes next. */
export type SirenEntity = Readonly<{
  class?: readonly string[];
  properties?: SirenProperties;
  entities?: readonly SirenEntity[];
  actions?: readonly SirenAction[];
  links?: readonly SirenLink[];
}>;

type Entity = SirenEntity | null | undefined;

export const getActions = (entity: Entity): readonly SirenAction[] => entity?.actions ?? [];
export const getProperties = (entity: Entity): SirenProperties => entity?.properties ?? {};

export const extractActionWithName = (entity: Entity, name: string) =>
  getActions(entity).find((action) => action.name === name);

export const extractFieldWithName = (action: SirenAction | undefined, name: string) =>
  action?.fields?.find((field) => field.name === name);

export const extractSubEntityOfType = (entity: Entity, type: string) =>
  entity?.entities?.find((subEntity) => getProperties(subEntity).type === type);

export const entityHasClass = (entity: Entity, name: string): boolean => entity?.class?.includes(name) ?? false;

/** @public Whether a captcha comes next. */
export const isSecurityCheckRequired = (entity: Entity): boolean => entityHasClass(entity, classNames.SECURITY_CHECK);

export const getFormFieldWithName = (form: Entity, name: string) => extractFieldWithName(getActions(form)[0], name);

/** The address at which each request gives another captcha. */
export const extractCaptchaUrl = (form: Entity): string | undefined =>
  extractActionWithName(extractSubEntityOfType(form, entityTypes.CAPTCHA), actionNames.REQUEST_CAPTCHA)?.href;

export const getMetadata = (form: Entity) => extractSubEntityOfType(form, entityTypes.ACTION_METADATA);

/** @public The label key of a form's title. */
export const extractTitle = (form: Entity): string => getProperties(getMetadata(form)).actiontitle?.code ?? '';

export const extractSubmitLabel = (form: Entity): string => getProperties(getMetadata(form)).actionsubmit?.code ?? '';

export const extractReloadCaptchaLinkText = (form: Entity): string =>
  extractSubmitLabel(extractSubEntityOfType(form, entityTypes.CAPTCHA));

/** The label keys of the form's texts, by their position. */
export const extractFormMetadata = (form: Entity): Record<string, string | undefined> =>
  Object.fromEntries(
    (getProperties(getMetadata(form)).text ?? []).flatMap(({ position, code }) => (position ? [[position, code]] : [])),
  );

/** @public Whether the service has sent a form back for its values. */
export function formFailedServerValidation(form: Entity): boolean {
  const { fieldErrors, categoryErrors } = getProperties(form).errors ?? {};
  return Boolean(fieldErrors?.length || categoryErrors?.length);
}
