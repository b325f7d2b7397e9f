import { violations } from '../accessibility';
import { expect, phone, test } from '../fixtures';

test.use(phone);

test("others see on a newcomer's profile what the event has asked", async ({ app }) => {
  const { page } = app;
  const goOn = () => page.getByRole('button', { name: /^(Next|Get started)$/ }).click();
  const isAsked = (title: string) => expect(page.getByRole('heading', { level: 1 })).toHaveText(title);
  const keyword = (name: string) => page.getByRole('option', { name });
  await app.signIn('nina');
  await app.open('/#/onboarding?orgId=expo&conferenceCode=EXPO');
  await expect(page.getByLabel('First name')).toHaveValue('Nina');
  await goOn();
  await page.getByLabel('Job title').fill('Harbour pilot');
  await goOn();

  await isAsked('What fits you best?');
  await page.getByText('Research').click();
  await goOn();

  await isAsked('What I offer');
  await keyword('Cargo bikes').click();
  await page.getByRole('searchbox', { name: 'Search Tag' }).fill('Ferries');
  await page.getByRole('button', { name: '+ Add Ferries' }).click();
  const ownWord = page.getByRole('dialog').getByLabel('Custom tag');
  await expect(ownWord).toHaveValue('Ferries');
  expect(await violations(page)).toEqual([]);
  await ownWord.fill('Ferries and barges');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('button', { name: 'Ferries and barges' })).toBeVisible();
  await keyword('Open data').click();
  await expect(keyword('Charging')).toBeDisabled();
  await goOn();

  await isAsked('What I am looking for');
  await keyword('Funding').click();
  await goOn();

  await isAsked('When I am here');
  await page.getByRole('button', { name: 'Jun 18' }).click();
  expect(await violations(page)).toEqual([]);
  await goOn();

  await isAsked('Why I am here');
  await page.getByLabel('Free text').fill('To find a *slow* boat.');
  await goOn();
  await expect(page.getByRole('heading', { level: 1 })).not.toHaveText('Why I am here');
  await goOn();
  await expect(page).toHaveURL(/\/org\/expo\//);

  await app.signIn('anna');
  await app.open('/#/org/expo/participants/participant/nina');
  const answers = [
    'Harbour pilot',
    'Research',
    'Cargo bikes',
    'Open data',
    'Ferries and barges',
    'Funding',
    '18 Jun',
    'To find a slow boat.',
  ];
  for (const answer of answers) await expect(page.getByRole('main').getByText(answer).first()).toBeVisible();
});
