import { TestBed } from '@angular/core/testing';
import { OrgMenuState } from '@repositories/organization/org-menu-state';
import { UIRouter } from '@uirouter/angular';
import { LoginDependentHomeRouteService } from '../guards/login-dependent-home-route.service';
import { provideRouters } from '../routers/provide-routers';
import { NavLevel } from '../states/route-enums';
import { RouteState } from '../states/route-state';
import { OrgEventRouteState, OrgRouteState } from '../states/route-states';
import { HistoryRouteService } from './history-route.service';
import { HistoryService } from './history.service';
import { ScreenVisits } from './screen-visits.service';

const inbox = new RouteState('inbox', { navLevel: NavLevel.ROOT });
const list = new OrgRouteState('list', { orgMenuState: OrgMenuState.LECTURES });
const lecture = new OrgEventRouteState('lecture');
const goHome = vi.fn();

async function setUp() {
  TestBed.configureTestingModule({
    providers: [
      provideRouters(
        [
          { mivora: inbox, url: '/inbox' },
          { mivora: list, url: '/org/:orgId/lectures' },
          { mivora: lecture, url: '/org/:orgId/lecture/:eventId' },
        ],
        [],
      ),
      { provide: LoginDependentHomeRouteService, useValue: { goHome } },
    ],
  });
  const router = TestBed.inject(UIRouter);
  await inbox.instance().go(router);
  const history = TestBed.inject(HistoryService);
  const path = () => history.getAll().map(({ state, params }) => [state.name, params.eventId].filter(Boolean).join(' '));
  return { router, history, path, routes: TestBed.inject(HistoryRouteService) };
}

it('leads back step by step, and home from the first screen', async () => {
  const { router, path, routes } = await setUp();
  await list.instance('o').go(router);
  await lecture.instance('o', 'a').go(router);
  expect(path()).toEqual(['inbox', 'list', 'lecture a']);

  await routes.back();
  await routes.back();
  expect(router.globals.current.name).toBe('inbox');
  expect(path()).toEqual(['inbox']);
  await routes.back();
  expect(goHome).toHaveBeenCalledOnce();
});

it('leads up past the other visits of the same screen, and past what cannot be shown again', async () => {
  const { router, history, path, routes } = await setUp();
  await list.instance('o').go(router);
  await lecture.instance('o', 'a').go(router);
  await lecture.instance('o', 'b').go(router);
  expect(history.parent()?.state).toBe(list);
  expect(history.previous()?.params.eventId).toBe('a');

  history.popParent();
  await routes.up();
  expect(path()).toEqual(['inbox']);
  expect(history.parent()).toBeUndefined();
});

it('names a visit as before when the user comes back to it past others', async () => {
  const { router, routes } = await setUp();
  const visits = TestBed.inject(ScreenVisits);
  const go = async (eventId: string) => {
    await lecture.instance('o', eventId).go(router);
    return visits.start();
  };
  const [first, second] = [await go('a'), await go('b')];
  await routes.back();
  expect(visits.start()).toBe(first);
  expect([first, second]).not.toContain(await go('b'));
});

it('keeps a visit that leads on to a screen that the user has seen before', async () => {
  const { router, history, path } = await setUp();
  await list.instance('o').go(router);
  await inbox.instance().go(router);
  expect(path()).toEqual(['inbox', 'list', 'inbox']);
  expect(history.previous()?.networkOrgId()).toBe('o');
});
