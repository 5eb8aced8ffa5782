import { RealmDatabaseService } from '../foundation/storage/database/RealmDatabaseService';
import type { AppModule } from '../host/appContract';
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

/** The tables of the local database, for the host. */
export const JSRealmModule: AppModule<'JSRealmModule'> = {
  insert: (requestId, object, schemaName) =>
    answer(requestId, schemaName, () => {
      RealmDatabaseService.insert(schemaName, object, true);
      host.RNRealm.didInsert(requestId, object, schemaName);
    }),
  query: (requestId, filterQuery, schemaName) =>
    answer(requestId, schemaName, () =>
      host.RNRealm.didFetch(requestId, RealmDatabaseService.query(schemaName, filterQuery), schemaName),
    ),
  delete: (requestId, filterQuery, schemaName) =>
    answer(requestId, schemaName, () => {
      RealmDatabaseService.remove(schemaName, filterQuery);
      host.RNRealm.didDelete(requestId, schemaName);
    }),
};
