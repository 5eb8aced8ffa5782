/** Raise it with every change of a table: the next start then brings the stored file in line. */
export const currentSchemaVersion = 3;

export const DatabaseConstants = {
  DatabaseModelName: {
    Label: 'Label',
    ArrivingContentNotification: 'ArrivingContentNotification',
    LeavingContentNotification: 'LeavingContentNotification',
    DownloadedItems: 'DownloadedItems',
    DownloadBookmarks: 'DownloadBookmarks',
  },
} as const;
const names = DatabaseConstants.DatabaseModelName;

type Types = { text: string; integer: number; boolean: boolean };
type TableSchema = Readonly<{
  name: string;
  primaryKey: string;
  /** Every one is required. */
  fields: Readonly<Record<string, keyof Types>>;
}>;

/** Written by the host. */
export const LabelSchema = {
  name: names.Label,
  primaryKey: 'key',
  fields: { key: 'text', value: 'text' },
} as const satisfies TableSchema;

/** Series with a new episode that the user has not opened yet. */
export const ArrivingContentNotificationSchema = {
  name: names.ArrivingContentNotification,
  primaryKey: 'contentId',
  fields: { contentId: 'text' },
} as const satisfies TableSchema;

/** Times in milliseconds. */
export const LeavingContentNotificationSchema = {
  name: names.LeavingContentNotification,
  primaryKey: 'contentId',
  fields: { contentId: 'text', offerEndTime: 'integer', reminderTime: 'integer', dismissed: 'boolean' },
} as const satisfies TableSchema;

/** Calls to the download service that are still due. */
export const DownloadedItemSchema = {
  name: names.DownloadedItems,
  primaryKey: 'rzqTransactionId',
  fields: {
    rzqTransactionId: 'text',
    contentId: 'text',
    shouldCallDelete: 'boolean',
    shouldCallCancel: 'boolean',
    shouldCallBookmark: 'boolean',
    shouldCallFinalise: 'boolean',
  },
} as const satisfies TableSchema;

/**
 * Position in seconds, timestamp in ISO 8601; no `uuid` is an empty text. `updatedWhileOffline`: the bookmark service
 * doesn't have the position yet.
 */
export const DownloadBookmarkSchema = {
  name: names.DownloadBookmarks,
  primaryKey: 'contentId',
  fields: {
    contentId: 'text',
    streamPosition: 'integer',
    timestamp: 'text',
    updatedWhileOffline: 'boolean',
    uuid: 'text',
  },
} as const satisfies TableSchema;

/**
 * The tables, and the platforms whose devices have them. The host opens the same file:
 * src/foundation/storage/database/README.md tells how.
 */
export const modelSchemasRegistered = [
  { schema: LabelSchema, ios: false, android: true },
  { schema: ArrivingContentNotificationSchema, ios: true, android: true },
  { schema: LeavingContentNotificationSchema, ios: true, android: true },
  { schema: DownloadedItemSchema, ios: true, android: false },
  { schema: DownloadBookmarkSchema, ios: true, android: true },
] as const;

type Schema = (typeof modelSchemasRegistered)[number]['schema'];
export type ModelName = Schema['name'];
type Fields<Name extends ModelName> = Extract<Schema, { name: Name }>['fields'];
export type Row<Name extends ModelName> = {
  -readonly [Field in keyof Fields<Name>]: Types[Fields<Name>[Field] & keyof Types];
};

export function schemaOf(modelName: string): TableSchema {
  const registered = modelSchemasRegistered.find(({ schema }) => schema.name === modelName);
  if (!registered) throw new Error(`Unknown table ${modelName}`);
  return registered.schema;
}
