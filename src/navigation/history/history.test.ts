import { TestBed } from '@angular/core/testing';
import { OrgMenuState } from '@repositories/organization/org-menu-state';
import { UIRouter } from '@uirouter/angular';
import { visitTo } from '../states/visit-to.testing';
import { LoginDependentHomeRouteService } from '../guards/login-dependent-home-route.service';
import { provideRouter } from '../router/provide-router';
import { layoutStates } from '../layouts/layout.states';
import { NavLevel } from '../states/route-enums';
import { RouteState } from '../states/route-state';
import { OrgEventRouteState, OrgRouteState } from '../states/route-states';
import { HistoryRouteService } from './history-route.service';
import { PageHistory } from '@core/leaving/page-history';
import { typedFields } from '@core/leaving/typed-text';
import type { AnyScreen } from '../screens/screen';
import { HistoryService } from './history.service';
import { ScreenVisits } from './screen-visits.service';

import { visit } from '../states/visit.testing';
const inbox = new RouteState('inbox', { navLevel: NavLevel.ROOT });
const list = new OrgRouteState('list', { orgMenuState: OrgMenuState.LECTURES });
const lecture = new OrgEventRouteState('lecture');
const members = new RouteState('members');
const name = new RouteState('name');

async function setUp() {
  const goHome = vi.fn(() => visit(TestBed.inject(UIRouter), visitTo(inbox)));
  TestBed.configureTestingModule({
    providers: [
      provideRouter([
        ...layoutStates,
        { mivora: inbox, url: '/inbox' },
        { mivora: list, url: '/org/:orgId/lectures' },
        { mivora: lecture, url: '/org/:orgId/lecture/:eventId' },
        { mivora: members, url: '/members' },
        { mivora: name, url: '/name' },
        { name: 'ngx-debug', parent: 'ngx-plain-layout', url: '/ngx-debug/widgets' },
      ]),
      { provide: LoginDependentHomeRouteService, useValue: { goHome } },
    ],
  });
  const router = TestBed.inject(UIRouter);
  await visit(router, visitTo(inbox));
  const history = TestBed.inject(HistoryService);
  const page = TestBed.inject(PageHistory);
  const isAt = (path: string, position: number) =>
    vi.waitFor(() => {
      const { state, params } = history.current()!;
      expect([router.stateService.href(state.name, params), page.position]).toEqual([`#${path}`, position]);
    });
  return { router, history, isAt, page, routes: TestBed.inject(HistoryRouteService) };
}

it('goes back in the history of the browser, and home in place of the first screen', async () => {
  const { router, isAt, routes } = await setUp();
  await visit(router, visitTo(list, 'o'));
  await visit(router, visitTo(lecture, 'o', 'a'));
  await isAt('/org/o/lecture/a', 2);

  await routes.back();
  await isAt('/org/o/lectures', 1);
  await visit(router, visitTo(lecture, 'o', 'b'));
  await routes.back();
  await routes.back();
  await isAt('/inbox', 0);
  await visit(router, visitTo(list, 'o'));
  await routes.back();
  await isAt('/inbox', 0);
  await routes.back();
  await isAt('/inbox', 0);
});

it('leads up past the other visits of the same screen', async () => {
  const { router, history, isAt, routes } = await setUp();
  await visit(router, visitTo(list, 'o'));
  await visit(router, visitTo(lecture, 'o', 'a'));
  await visit(router, visitTo(lecture, 'o', 'b'));
  expect(history.parent()?.state).toBe(list);
  expect(history.previous()?.params.eventId).toBe('a');
  await routes.up();
  await isAt('/org/o/lectures', 1);
  await routes.up();
  await isAt('/inbox', 0);
  expect(history.parent()).toBeUndefined();
});

it('leads up to a screen without a place in the menus, in place of which there was another one before', async () => {
  const { router, page, routes } = await setUp();
  await visit(router, visitTo(lecture, 'o', 'a'));
  await routes.back();
  await router.stateService.go('ngx-debug');
  expect(TestBed.inject(HistoryService).current()).toBeUndefined();
  await visit(router, visitTo(lecture, 'o', 'b'));
  expect(page.position).toBe(2);
  await routes.up();
  expect(page.position).toBe(1);
});

it('leads up to no screen from before the event that somebody has switched to, unless they were there already', async () => {
  const { router, isAt, page, routes } = await setUp();
  const switchTo = (orgId: string) => page.beginWith(() => visit(router, visitTo(list, orgId)));
  await visit(router, visitTo(list, 'o'));
  await switchTo('o');
  await visit(router, visitTo(lecture, 'o', 'a'));
  await routes.up();
  await isAt('/org/o/lectures', 1);
  await switchTo('p');
  await isAt('/org/p/lectures', 2);
  expect(page.used).toBe(0);
});

it('does not return to the pages of a form that is done', async () => {
  const { router, history, isAt, routes } = await setUp();
  const form = [members, name].map((state) => ({ phone: state, desktop: state }) as unknown as AnyScreen);
  const open = async () => {
    await visit(router, visitTo(members));
    await visit(router, visitTo(name));
    await isAt('/name', 2);
  };
  await open();
  await routes.finish(() => visit(router, visitTo(lecture, 'o', 'a')).then(() => undefined), ...form);
  await isAt('/org/o/lecture/a', 1);
  expect(history.previous()?.state).toBe(inbox);

  await routes.back();
  await isAt('/inbox', 0);
  for (const leave of [() => routes.finish(undefined, ...form), () => routes.leave(...form)]) {
    await open();
    await leave();
    await isAt('/inbox', 0);
  }

  // It leads to where the user has come from.
  await open();
  await routes.finish(
    () =>
      visit(router, visitTo(inbox)).then(
        () => undefined,
        () => undefined,
      ),
    ...form,
  );
  await isAt('/inbox', 0);
});

it('leaves a form that is done without a question, also to the screen before it', async () => {
  const { router, isAt, routes } = await setUp();
  const form = document.body.appendChild(document.createElement('form'));
  const toInbox = () =>
    visit(router, visitTo(inbox)).then(
      () => undefined,
      () => undefined,
    );
  for (const next of [undefined, toInbox]) {
    form.className = '';
    await visit(router, visitTo(members));
    form.className = 'ng-dirty';
    await routes.finish(next);
    await isAt('/inbox', 0);
  }
  expect(typedFields()).toEqual([form]);
  form.remove();
});

it('names a visit as before when the user comes back to it past others', async () => {
  const { router, isAt, routes } = await setUp();
  const visits = TestBed.inject(ScreenVisits);
  const go = async (eventId: string) => {
    await visit(router, visitTo(lecture, 'o', eventId));
    return visits.start();
  };
  const [first, second] = [await go('a'), await go('b')];
  await routes.back();
  await isAt('/org/o/lecture/a', 1);
  expect(visits.start()).toBe(first);
  expect([first, second]).not.toContain(await go('b'));
});

it('keeps a visit that leads on to a screen that the user has seen before', async () => {
  const { router, history } = await setUp();
  await visit(router, visitTo(list, 'o'));
  await visit(router, visitTo(inbox));
  expect(history.previous()?.networkOrgId()).toBe('o');
  expect(history.hasReturned).toBe(false);
});
