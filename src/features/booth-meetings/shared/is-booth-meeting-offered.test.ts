/*
 * Checks, case by case, which exhibitors may take meetings under an event's switch and its two
 * whitelists.
 */
import { isBoothMeetingOffered } from './is-booth-meeting-offered';

const [sponsor, exhibitor] = [{ sponsor: 'gold' }, { vendor: 'premium' }];

// Each row holds the end of the test's name, the vendor's fields, the config's fields and the
// expected answer.
it.each<[string, object, object, boolean]>([
  ['nobody while the event has none', sponsor, { isEnabled: false }, false],
  ['everybody without lists', {}, {}, true],
  ['a listed sponsor', sponsor, { sponsorsWhitelist: ['gold'] }, true],
  ['no other sponsor', sponsor, { sponsorsWhitelist: ['silver'] }, false],
  ['every sponsor while only exhibitors are listed', sponsor, { exhibitorsWhitelist: ['standard'] }, true],
  ['no other exhibitor', exhibitor, { exhibitorsWhitelist: ['standard'] }, false],
  [
    'a sponsor that is not listed, as a listed exhibitor',
    { ...sponsor, ...exhibitor },
    { sponsorsWhitelist: ['silver'], exhibitorsWhitelist: ['premium'] },
    true,
  ],
])('lets exhibitors take meetings: %s', (_, vendor, config, isOffered) => {
  // A row's config is spread last, so it states only what differs from enabled with both lists
  // empty.
  const all = { isEnabled: true, sponsorsWhitelist: [], exhibitorsWhitelist: [], ...config };
  expect(isBoothMeetingOffered({ vendor: undefined, sponsor: undefined, ...vendor }, all)).toBe(isOffered);
});
