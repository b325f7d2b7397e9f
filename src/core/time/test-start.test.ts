// Checks that tests see the same date and hour, whether their timers are real or fake.
describe('the time of unit tests', () => {
  afterEach(() => vi.useRealTimers());

  it('is the same on every machine, with real and with fake timers', () => {
    // 18 characters end with the hour, so passing minutes do not matter.
    const hour = () => new Date().toString().slice(0, 18);
    expect(hour()).toBe('Wed Jun 17 2026 11');
    vi.useFakeTimers();
    expect(hour()).toBe('Wed Jun 17 2026 11');
  });
});
