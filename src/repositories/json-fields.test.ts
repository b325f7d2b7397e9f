/*
 * Checks that `fileAddress` puts the chosen backend server before paths with a single leading
 * slash, keeps other addresses as they are, and reads empty or absent ones as undefined.
 */
import { BACKEND_CHOICE_KEY } from '@core/config/read-app-config';
import { fileAddress } from './json-fields';

it('finds the pictures that are paths on the server of the backend, and leaves all others alone', () => {
  // The choice ends in a slash but the expected address has no double one, so `readBackendServer`
  // has to return the server without it.
  sessionStorage.setItem(BACKEND_CHOICE_KEY, 'https://backend.test/');
  const addresses = ['/media/a.webp', 'https://pictures.test/a.webp', '//pictures.test/a.webp', 'blob:a', '', null, undefined];
  expect(addresses.map(fileAddress)).toEqual([
    'https://backend.test/media/a.webp',
    ...['https://pictures.test/a.webp', '//pictures.test/a.webp', 'blob:a'],
    ...[undefined, undefined, undefined],
  ]);
  sessionStorage.clear();
});
