/*
 * Goes through the kinds of questions that events can ask, on a phone's screen. Some tests answer
 * them and look at the result, such as the profile that others see; others deal with uploads,
 * contrast and low windows. Most open the questions by their route and press Next from one to the
 * next, checking the heading before they answer, because the same button serves every question.
 * Files are put straight into the file input, so no file chooser opens.
 */
import { readFileSync } from 'node:fs';
import { relativeLuminance } from '../../src/core/values/colors';
import { violations } from '../accessibility';
import { expect, phone, test } from '../fixtures';

test.use(phone);

/**
 * Relative to the directory in which the tests are started, not to this folder.
 */
const recording = 'sample-backend/world/media/voice.mp3';

test("the event's name stands out from a pale picture", async ({ app, backend }) => {
  const { page } = app;
  const body = '<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"><path fill="#fff" d="M0 0h9v9H0z"/></svg>';
  // The route and the changed background have to be in place before the page opens. The trailing
  // `*` also lets an address with a query match.
  await page.context().route('**/pale.svg*', (route) => route.fulfill({ contentType: 'image/svg+xml', body }));
  await backend.control('change', { kind: 'event', id: 'expo', fields: { background: '/pale.svg' } });
  await app.signIn('nina');
  // Waiting starts before the navigation, as the picture might otherwise arrive unnoticed. Without
  // it, the contrast could be measured against the background that shows before the picture.
  const picture = page.waitForResponse('**/pale.svg*');
  await app.open('/#/onboarding?orgId=expo&conferenceCode=EXPO');
  await picture;
  const name = page.getByText('Sample Expo', { exact: true });
  // Takes a screenshot of the name with whatever lies behind it, and compares its lightest pixel
  // with its darkest. This judges what is really seen, including any layer between picture and
  // text, which computed styles wouldn't tell.
  const contrast = async () => {
    const pixels = await page.evaluate(
      async (file) => {
        // The browser decodes the screenshot, so the test needs no image library. The bytes travel
        // as a plain array of numbers because arguments of `evaluate` are serialised.
        const bitmap = await createImageBitmap(new Blob([new Uint8Array(file)]));
        const { width, height } = bitmap;
        const context = new OffscreenCanvas(width, height).getContext('2d')!;
        context.drawImage(bitmap, 0, 0);
        const { data } = context.getImageData(0, 0, width, height);
        // Each pixel takes four values: red, green, blue and alpha. Pixel 2 starts at 4 × 2 = 8,
        // so its colour is in 8, 9 and 10, and the alpha in 11 is left out.
        return Array.from({ length: width * height }, (_, i) => [data[4 * i]!, data[4 * i + 1]!, data[4 * i + 2]!] as const);
      },
      [...(await name.screenshot())],
    );
    const lights = pixels.map((pixel) => relativeLuminance(...pixel));
    // The contrast ratio of WCAG. White on black gives (1 + 0.05) / (0 + 0.05) = 21, and a single
    // colour gives 1, so a name that can't be told from the picture fails the 4.5 asked for below.
    return (Math.max(...lights) + 0.05) / (Math.min(...lights) + 0.05);
  };
  await expect.poll(contrast).toBeGreaterThan(4.5);
});

test("others see on a newcomer's profile what the event has asked", async ({ app }) => {
  const { page } = app;
  // The last question has "Get started" in place of "Next"; the pattern lets one helper press
  // either.
  const goOn = () => page.getByRole('button', { name: /^(Next|Get started)$/ }).click();
  const isAsked = (title: string) => expect(page.getByRole('heading', { level: 1 })).toHaveText(title);
  const keyword = (name: string) => page.getByRole('option', { name });
  await app.signIn('nina');
  await app.open('/#/onboarding?orgId=expo&conferenceCode=EXPO');
  await expect(page.getByLabel('First name')).toHaveValue('Nina');
  await goOn();
  await isAsked('Do you work for an exhibitor?');
  await goOn();
  await page.getByLabel('Job title').fill('Harbour pilot');
  await goOn();

  await isAsked('What fits you best?');
  await page.getByText('Research').click();
  await goOn();

  await isAsked('What I offer');
  await keyword('Cargo bikes').click();
  await page.getByRole('searchbox', { name: 'Search Tag' }).fill('Ferries');
  // The search finds no such keyword and offers to add it. The dialog starts with the searched
  // word, which is changed before saving, so the new wording is what must appear later.
  await page.getByRole('button', { name: '+ Add Ferries' }).click();
  const ownWord = page.getByRole('dialog').getByLabel('Custom tag');
  await expect(ownWord).toHaveValue('Ferries');
  expect(await violations(page)).toEqual([]);
  await ownWord.fill('Ferries and barges');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('button', { name: 'Ferries and barges' })).toBeVisible();
  await keyword('Open data').click();
  // Two keywords and one of her own make three. With these chosen, a further one can't be picked.
  await expect(keyword('Charging')).toBeDisabled();
  await goOn();

  await isAsked('What I am looking for');
  await keyword('Funding').click();
  await goOn();

  await isAsked('When I am here');
  await page.getByRole('button', { name: '18 Jun' }).click();
  expect(await violations(page)).toEqual([]);
  await goOn();

  await isAsked('Why I am here');
  // The asterisks mark emphasis. The profile has to show the sentence without them, as the list of
  // answers below expects.
  await page.getByLabel('Free text').fill('To find a *slow* boat.');
  await goOn();

  await isAsked('Where I work');
  await keyword('Alps').click();
  await goOn();
  await isAsked('Add a photo of yourself');
  await goOn();
  await expect(page).toHaveURL(/\/org\/expo\//);

  // The profile is read by another member, since the point is what others see and not what Nina
  // sees of herself.
  await app.signIn('anna');
  await app.open('/#/org/expo/participants/participant/ninaPrf');
  const answers = [
    'Harbour pilot',
    'Research',
    'Cargo bikes',
    'Open data',
    'Ferries and barges',
    'Funding',
    'Alps',
    '18 Jun',
    'To find a slow boat.',
  ];
  // An answer may occur more than once in the profile, hence `first()`; without it, two matches
  // would be an error.
  for (const answer of answers) await expect(page.getByRole('main').getByText(answer).first()).toBeVisible();
});

// The other kinds of questions. Together with the first test, this opens each kind.
for (const [orgId, titles] of [
  [
    'summit',
    [
      'How I take part',
      'What I offer',
      'What I am looking for',
      'What I want to hear about',
      'When I am here',
      'When I watch online',
      'Will you join the pilot on a tour of the harbour?',
      'Where to find me',
    ],
  ],
  // The last step, an intro video, has the button "Get started".
  [
    'forum',
    [
      'What I offer',
      'What I am looking for',
      'When to call me',
      'Papers worth reading',
      'Pictures of your kerb',
      'Add a photo of yourself',
      'Connect your calendar',
    ],
  ],
] as const)
  test(`everybody can answer the questions of ${orgId}`, async ({ app }) => {
    const { page } = app;
    const goOn = page.getByRole('button', { name: 'Next' });
    await app.signIn('anna');
    await app.open(`/#/onboarding?orgId=${orgId}`);
    await expect(page.getByLabel('First name')).toHaveValue('Anna');
    await goOn.click();
    await expect(page.getByLabel('Job title')).toBeVisible();
    await goOn.click();
    for (const title of titles) {
      await expect(page.getByRole('heading', { level: 1 })).toHaveText(title);
      expect(await violations(page)).toEqual([]);
      // A disabled Next means that the question needs an answer, and ticking the first checkbox is
      // enough. `isDisabled` looks once and doesn't wait, so it comes after the heading has been
      // confirmed.
      if (await goOn.isDisabled()) await page.getByRole('checkbox').first().check();
      await goOn.click();
    }
    await page.getByRole('button', { name: 'Get started' }).click();
    // Being led into the right event shows that all the steps were accepted.
    await expect(page).toHaveURL(new RegExp(`/org/${orgId}/`));
  });

test('newcomers can look at what they have uploaded', async ({ app, page }) => {
  // `exact` counts for strings only and is ignored for a pattern. The PDF is pressed by a pattern
  // because its button's name has more in it than "PDF Plan".
  const press = (name: string | RegExp) => page.getByRole('button', { name, exact: true }).click();
  const downloaded = async (name: string | RegExp) => {
    // Listening starts before the press, or a quick download could be missed.
    const download = page.waitForEvent('download');
    await press(name);
    return (await download).suggestedFilename();
  };
  const pick = (file: { readonly name: string; readonly mimeType: string; readonly buffer: Buffer }) =>
    page.locator('input[type=file]').setInputFiles(file);
  await app.signIn('anna');
  await app.open('/#/onboarding?orgId=forum');
  await page.getByLabel('First name').waitFor();
  await app.skipUntil(page.getByRole('heading', { name: 'Papers worth reading' }));
  await pick({ name: 'Plan.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.7') });
  expect(await downloaded(/^PDF Plan/)).toBe('Plan.pdf');

  await app.skipUntil(page.getByRole('heading', { name: 'Pictures of your kerb' }));
  await pick({ name: 'Tram.mp3', mimeType: 'audio/mpeg', buffer: readFileSync(recording) });
  // A recording opens a choice between Download and View, whereas the PDF above is downloaded by
  // the press itself.
  await press('Tram.mp3');
  expect(await downloaded('Download')).toBe('Tram.mp3');
  await press('Tram.mp3');
  await press('View');
  // The duration is NaN until the browser has read the file's metadata, and NaN is not greater
  // than 1. Passing therefore means that the uploaded recording can be decoded.
  await expect.poll(() => page.locator('audio').evaluate((it: HTMLAudioElement) => it.duration)).toBeGreaterThan(1);
});

test('what is saved as soon as it is uploaded is no loss for who closes the questions', async ({ app, page }) => {
  const title = page.getByRole('heading', { level: 1 });
  // Starts anew for each question and jumps to it through the list, so that no other answer is
  // touched and nothing but the upload could be unsaved.
  const open = async (question: string) => {
    await app.open('/#/onboarding?orgId=forum&only=PROFILE');
    await page.getByRole('button', { name: 'All questions' }).click();
    await page.getByRole('button', { name: question }).click();
    await expect(title).toHaveText(question);
  };
  await app.signIn('anna');
  for (const [question, file, name] of [
    ['Papers worth reading', { name: 'Plan.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.7') }, /^PDF Plan/],
    ['Pictures of your kerb', { name: 'Tram.mp3', mimeType: 'audio/mpeg', buffer: readFileSync(recording) }, 'Tram.mp3'],
  ] as const) {
    await open(question);
    await page.locator('input[type=file]').setInputFiles(file);
    // The named button appears with the uploaded file. Closing earlier could interrupt the upload.
    await page.getByRole('button', { name, exact: true }).waitFor();
    await page.getByRole('button', { name: 'Close', exact: true }).click();
    // No dialog is answered here. Closing has to leave the question at once, as the file is
    // already saved.
    await expect(title).not.toHaveText(question);
  }
});

test('a file whose upload has failed waits until the newcomer tries again or removes it', async ({ app, context, page }) => {
  const next = page.getByRole('button', { name: 'Next', exact: true });
  await app.signIn('anna');
  await app.open('/#/onboarding?orgId=forum');
  await page.getByLabel('First name').waitFor();
  for (const [question, file, decide] of [
    ['Papers worth reading', { name: 'Plan.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.7') }, 'Try again'],
    ['Pictures of your kerb', { name: 'Tram.mp3', mimeType: 'audio/mpeg', buffer: readFileSync(recording) }, 'Remove'],
  ] as const) {
    await app.skipUntil(page.getByRole('heading', { name: question }));
    // Cuts off the whole context, so the upload fails in the browser itself and not by an answer
    // from the backend.
    await context.setOffline(true);
    await page.locator('input[type=file]').setInputFiles(file);
    await page.getByRole('button', { name: decide }).waitFor();
    // Going on is blocked while the failed file is undecided; otherwise it would be left behind
    // unnoticed.
    await expect(next).toBeDisabled();
    // The connection has to be back before the decision, since "Try again" sends the file once
    // more.
    await context.setOffline(false);
    await page.getByRole('button', { name: decide }).click();
    await expect(next).toBeEnabled();
  }
  // From the pictures, one step back leads to the papers. The PDF must be there, which shows that
  // the second attempt really stored it.
  await page.getByRole('button', { name: 'Back', exact: true }).click();
  await expect(page.getByRole('button', { name: /^PDF Plan/ })).toBeVisible();
});

test('in a low window, as in a zoomed one, each question starts at its heading; else its buttons stay in sight', async ({ app, page }) => {
  const next = page.getByRole('button', { name: 'Next', exact: true });
  // A window of 1280 × 710 zoomed to 200 % has this much room.
  const low = { width: 640, height: 355 };
  await page.setViewportSize(low);
  await app.signIn('nina');
  await app.open('/#/onboarding?orgId=expo&conferenceCode=EXPO');
  for (const title of ['What is your name?', 'Do you work for an exhibitor?', 'What do you do?']) {
    // The click that ends each round scrolls down to Next. The following question must not keep
    // that position, or its heading would be out of sight.
    await expect(page.getByRole('heading', { level: 1, name: title })).toBeInViewport({ ratio: 1 });
    await page.setViewportSize(phone.viewport);
    // The larger window is used only for this check: there the button has to be visible in full
    // without scrolling.
    await expect(next).toBeInViewport({ ratio: 1 }); // below a long list, too
    await page.setViewportSize(low);
    await next.click(); // below what shows
  }
});
