import { RealmDatabaseService } from '../foundation/storage/database/RealmDatabaseService';
import type { ModelName, Row } from '../foundation/storage/database/RealmSchema';
import { host } from '../host/host';
import { asFailure, withoutSecrets } from '../identity/failures';

/** Answers with the operation's outcome, or with how it failed. */
function answer(requestId: string, schemaName: string, operate: () => void): void {
  try {
    operate();
  } catch (error) {
    const { name, message } = asFailure(error);
    host.RNRealm.didFail(requestId, withoutSecrets({ name, message }), schemaName);
  }
}

/** The tables of the local database, for the host. An empty filter means all rows. */
export const JSRealmModule = {
  insert: (requestId: string, object: Partial<Row<ModelName>> | null, schemaName: ModelName) =>
    answer(requestId, schemaName, () => {
      RealmDatabaseService.insert(schemaName, object, true);
      host.RNRealm.didInsert(requestId, object, schemaName);
    }),
  query: (requestId: string, filterQuery: string, schemaName: ModelName) =>
    answer(requestId, schemaName, () =>
      host.RNRealm.didFetch(requestId, RealmDatabaseService.query(schemaName, filterQuery), schemaName),
    ),
  delete: (requestId: string, filterQuery: string, schemaName: ModelName) =>
    answer(requestId, schemaName, () => {
      RealmDatabaseService.remove(schemaName, filterQuery);
      host.RNRealm.didDelete(requestId, schemaName);
    }),
};
