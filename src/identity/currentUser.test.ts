import { changeUser, forCurrentUser } from './currentUser';

test('what was loaded for one user is not used for the next', async () => {
  const used: string[] = [];
  const use = (result: string) => used.push(result);
  await forCurrentUser(async () => 'own', use);
  const late = forCurrentUser(async () => "the last user's", use);
  changeUser();
  await late;
  expect(used).toEqual(['own']);
});
