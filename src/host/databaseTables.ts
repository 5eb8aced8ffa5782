/** Raise it with every change of a table: the next start then brings the stored file in line. */
export const currentSchemaVersion = 3;

type Types = { text: string; integer: number; boolean: boolean };
type TableSchema = {
  primaryKey: string;
  fields: Readonly<Record<string, keyof Types>>;
  platforms: readonly ('ios' | 'android')[];
};

/** The host opens the same tables. Every field is required. */
export const RealmSchema = {
  /** Written by the host. */
  Label: { primaryKey: 'key', fields: { key: 'text', value: 'text' }, platforms: ['android'] },
  /** Series with a new episode that the user has not opened yet. */
  ArrivingContentNotification: {
    primaryKey: 'contentId',
    fields: { contentId: 'text' },
    platforms: ['ios', 'android'],
  },
  /** Times in milliseconds. */
  LeavingContentNotification: {
    primaryKey: 'contentId',
    fields: { contentId: 'text', offerEndTime: 'integer', reminderTime: 'integer', dismissed: 'boolean' },
    platforms: ['ios', 'android'],
  },
  /** Calls to the download service that are still due. */
  DownloadedItems: {
    primaryKey: 'rzqTransactionId',
    fields: {
      rzqTransactionId: 'text',
      contentId: 'text',
      shouldCallDelete: 'boolean',
      shouldCallCancel: 'boolean',
      shouldCallBookmark: 'boolean',
      shouldCallFinalise: 'boolean',
    },
    platforms: ['ios'],
  },
  /**
   * Position in seconds, timestamp in ISO 8601; no `uuid` is an empty text. `updatedWhileOffline`: the bookmark service
   * doesn't have the position yet.
   */
  DownloadBookmarks: {
    primaryKey: 'contentId',
    fields: {
      contentId: 'text',
      streamPosition: 'integer',
      timestamp: 'text',
      updatedWhileOffline: 'boolean',
      uuid: 'text',
    },
    platforms: ['ios', 'android'],
  },
} as const satisfies Record<string, TableSchema>;

export type ModelName = keyof typeof RealmSchema;
type Fields<Name extends ModelName> = (typeof RealmSchema)[Name]['fields'];
export type Row<Name extends ModelName> = {
  -readonly [Field in keyof Fields<Name>]: Types[Fields<Name>[Field] & keyof Types];
};

export function schemaOf(modelName: string): TableSchema {
  if (!Object.hasOwn(RealmSchema, modelName)) throw new Error(`Unknown table ${modelName}`);
  return RealmSchema[modelName as ModelName];
}
