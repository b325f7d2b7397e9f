import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideUIRouter, UIRouter } from '@uirouter/angular';
import { injectScreen, UrlScreen } from './inject-screen';
import { programScreens } from './program-lib-route.service';

describe('a screen of the state router', () => {
  const { detail, chat } = programScreens;

  async function open() {
    const params = { orgId: '', eventId: { value: '', dynamic: true } };
    const screens = [detail.phone, chat.phone].map(({ name }) => ({ name, params, data: { title: 'Programme' } }));
    TestBed.configureTestingModule({ providers: [provideUIRouter({ states: [{ name: 'mobile-ngx-program-lib' }, ...screens] })] });
    const { stateService } = TestBed.inject(UIRouter);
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

it("reads a screen of Angular's router from its address, and emits once for each change", async () => {
  TestBed.configureTestingModule({ providers: [provideRouter([{ path: '**', children: [] }])] });
  const router = TestBed.inject(Router);
  await router.navigateByUrl('/list?page=1');
  const list = new UrlScreen(({ queryParams }) => ({ page: Number(queryParams['page']) }));
  const screen = TestBed.runInInjectionContext(() => injectScreen(list));
  const seen: number[] = [];
  screen.changes.subscribe(({ page }) => seen.push(page));
  await router.navigateByUrl('/list?page=1&other=x');
  await router.navigateByUrl('/list?page=2');
  expect([screen.params.page, seen]).toEqual([2, [1, 2]]);
});
