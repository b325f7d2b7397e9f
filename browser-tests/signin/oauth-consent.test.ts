/*
 * Checks how another site asks for access to an account through a link that carries the whole
 * request as encoded JSON. The tests build such links with address(), and follow them logged in,
 * logged out, and with a request that has to be refused.
 */
import { toBase64Url } from '../../src/core/hyperlinks/hyperlink.api';
import { expect, test } from '../fixtures';

/**
 * The state contains characters that have a meaning in a query. Unescaped, the & would cut it off
 * and the + would be read as a space, so the comparison at the end of the first test also covers
 * the escaping.
 */
const request = { state: 'a+b/c=&d', responseType: 'code', clientId: 'sample', redirectUrl: '/sample/client', scope: 'PROFILE EMAIL' };
/**
 * Fields in asked replace those of the sample request: address({}) is the valid one, address({
 * redirectUrl }) differs in one field.
 */
const address = (asked: object) => `/#/oauth/${toBase64Url(JSON.stringify({ ...request, ...asked }))}`;

test('a site gets access to an account, and its own state back', async ({ app }) => {
  const { page } = app;
  await app.signIn('anna');
  await app.open(address({}));
  await expect(page.getByRole('heading', { name: 'Parcel Atlas wants to access your mivora account' })).toBeVisible();
  await expect(page.getByText(/^See your/)).toHaveText([/email address/, /public profile/]);
  await page.getByRole('button', { name: 'OK' }).click();
  // Needs exact, because the heading of the consent page begins with the same words.
  await expect(page.getByRole('heading', { name: 'Parcel Atlas', exact: true })).toBeVisible();
  const { searchParams } = new URL(page.url());
  expect(Object.fromEntries(searchParams)).toEqual({ code: 'sample/code+1=', state: request.state });
});

test('a site asks also somebody who has to log in first', async ({ app }) => {
  const { page } = app;
  await app.open(address({}));
  await expect(page.getByText('Log in to open the page you wanted to see.')).toBeVisible();
  await page.getByRole('button', { name: 'Log in' }).click();
  await page.getByRole('button', { name: 'Login with email and password' }).click();
  await page.getByLabel('Email address').fill('anna@sample.test');
  await page.getByLabel('Password', { exact: true }).fill('sample-password');
  await page.getByRole('button', { name: 'Login', exact: true }).click();
  // The request has survived the login: nothing opens the address a second time.
  await expect(page.getByRole('heading', { name: 'Parcel Atlas wants to access your mivora account' })).toBeVisible();
});

test('a site that nobody knows gets nothing, nor does a request that cannot be read', async ({ app }) => {
  const { page } = app;
  await app.signIn('anna');
  await app.open(address({ redirectUrl: 'https://thief.sample.test/' }));
  await expect(page.getByRole('alert')).toBeVisible();
  await app.open('/#/oauth/nonsense');
  await expect(page.getByRole('alert')).toHaveText('Link invalid.');
  await expect(page.getByRole('button', { name: 'OK' })).toBeHidden();
  await page.getByRole('button', { name: 'Cancel' }).click();
  await expect(page).toHaveURL(/#\/(org|inbox)/);
});
