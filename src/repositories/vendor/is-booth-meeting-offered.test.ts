import { isBoothMeetingOffered } from './is-booth-meeting-offered';

it.each([
  [{}, [], [], true],
  [{ sponsor: 'gold' }, [], ['a'], true],
  [{ vendor: 'b' }, [], ['a'], false],
  [{ vendor: 'b' }, ['gold'], [], true],
  [{ sponsor: 'silver', vendor: 'b' }, ['gold'], ['a'], false],
  [{ sponsor: 'silver', vendor: 'a' }, ['gold'], ['a'], true],
  [{}, ['gold'], [], false],
])('%o may take meetings for the sponsors %o and the exhibitors %o: %s', (roles, sponsorsWhitelist, exhibitorsWhitelist, isOffered) => {
  const config = { isEnabled: true, sponsorsWhitelist, exhibitorsWhitelist };
  expect(isBoothMeetingOffered(roles, config)).toBe(isOffered);
  expect(isBoothMeetingOffered(roles, { ...config, isEnabled: false })).toBe(false);
});
