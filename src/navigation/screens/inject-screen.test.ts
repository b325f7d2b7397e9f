/*
 * Checks `injectScreen` against a real router that has two phone screens of the programme. The
 * helper registers the states, opens the first screen and records what `changes` emits; the tests
 * then navigate on and compare the record.
 */
import { TestBed } from '@angular/core/testing';
import { provideUIRouter, UIRouter } from '@uirouter/angular';
import { injectScreen } from './inject-screen';
import { programScreens } from './program-lib-route.service';

describe('a screen', () => {
  const { detail, chat } = programScreens;

  async function open() {
    // A dynamic parameter changes without the state being entered again; `orgId` is not dynamic,
    // so a new value replaces the screen.
    const params = { orgId: '', eventId: { value: '', dynamic: true } };
    const screens = [detail.phone, chat.phone].map(({ name }) => ({ name, params, data: { title: 'Programme' } }));
    // The dotted names of the screens make this state their parent, so it must be registered too.
    TestBed.configureTestingModule({ providers: [provideUIRouter({ states: [{ name: 'mobile-ngx-program-lib' }, ...screens] })] });
    const { stateService } = TestBed.inject(UIRouter);
    // Has to finish first, as `injectScreen` reads the current state when it is called.
    await stateService.go(detail.phone.name, { orgId: 'expo', eventId: 'first' });
    const screen = TestBed.runInInjectionContext(() => injectScreen(detail));
    const seen: string[] = [];
    screen.changes.subscribe(({ eventId }) => seen.push(eventId));
    return { screen, seen, stateService };
  }

  it('knows its parameters, and follows those that change', async () => {
    const { screen, seen, stateService } = await open();
    expect(screen).toMatchObject({ params: { orgId: 'expo' }, isPhone: true, title: 'Programme' });
    expectTypeOf<keyof typeof screen.params>().toEqualTypeOf<'orgId'>();
    // The router carries `orgId` over from the current screen.
    await stateService.go(detail.phone.name, { eventId: 'second' });
    expect(seen).toEqual(['first', 'second']);
  });

  it.each([
    ['another screen', chat.phone.name, 'expo'],
    ['the same screen of another event', detail.phone.name, 'summit'],
  ])('hears nothing of %s', async (_, state, orgId) => {
    const { screen, seen, stateService } = await open();
    await stateService.go(state, { orgId, eventId: 'second' });
    expect([screen.params.orgId, seen]).toEqual(['expo', ['first']]);
  });
});
