import { TestBed } from '@angular/core/testing';
import { ChatId } from '@core/ids/chat-id';
import { log } from '@core/log/logger';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { encodeJwt } from '@core/session/jwt.testing';
import { OrgMenuState } from '@repositories/organization/org-menu-state';
import { firstValueFrom, type Observable } from 'rxjs';
import { visitTo } from '../states/visit-to.testing';
import { EmptyNetworkMenuState, OrgNetworkMenuState } from '../states/network-menu-state';
import { MobileMenuState, SidebarItem, UserMenuState } from '../states/route-enums';
import { RouteInstance, RouteState } from '../states/route-state';
import { ChatRouteState, OrgEventRouteState, OrgProfileRouteState, OrgRouteState } from '../states/route-states';
import { CurrentOrgStorageService } from './current-org-storage.service';
import { InitialNetworkMenuStateService } from './initial-network-menu-state.service';
import { MenuFacade } from './menu.facade';
import { MenuService } from './menu.service';

const lectures = new OrgRouteState('lectures', { menuState: UserMenuState.ORG, orgMenuState: OrgMenuState.LECTURES });
const inbox = new RouteState('inbox', { mobileMenuState: MobileMenuState.INBOX });
const networkMenu = vi.fn();

function setUp() {
  localStorage.clear();
  networkMenu.mockReset().mockResolvedValue(new EmptyNetworkMenuState(false));
  TestBed.configureTestingModule({ providers: [{ provide: InitialNetworkMenuStateService, useValue: { networkMenu } }] });
  return { facade: TestBed.inject(MenuFacade), context: TestBed.inject(MenuService), storage: TestBed.inject(CurrentOrgStorageService) };
}

const now = <T>(stream: Observable<T>) => firstValueFrom(stream);

it('stays in the event, and remembers it, while the user visits the inbox', async () => {
  const { facade, context, storage } = setUp();
  const orgIds: unknown[] = [];
  context.orgId.subscribe((orgId) => orgIds.push(orgId));
  facade.routeStateUpdated(visitTo(lectures, 'o'));
  facade.routeStateUpdated(visitTo(new OrgEventRouteState('lecture'), 'o', 'e'));
  expect(`${await now(context.orgEventId)}`).toBe('o-e');

  facade.routeStateUpdated(visitTo(inbox));
  expect(await now(facade.network)).toMatchObject({ orgId: 'o', orgMenu: OrgMenuState.LECTURES });
  expect([await now(facade.user), await now(facade.mobile)]).toEqual([UserMenuState.ORG, MobileMenuState.INBOX]);
  expect(await now(context.orgEventId)).toBeUndefined();
  expect(orgIds).toEqual([undefined, 'o']);
  expect(storage.orgId).toBe('o');
});

it('tells of the next chat after an address that names none', () => {
  const error = vi.spyOn(log, 'error').mockReturnValue();
  const { facade, context } = setUp();
  TestBed.inject(AuthPersistenceService).setAuthStr(encodeJwt({ accountId: 'a', profileId: 'p', scope: ['LOGIN'] }));
  const chats: unknown[] = [];
  context.chatId.subscribe((chatId) => chats.push(chatId && `${chatId}`));
  const chat = new ChatRouteState('chat');
  for (const chatId of ['nonsense', 'GROUP-g']) facade.routeStateUpdated(new RouteInstance(chat, { chatId }));
  expect(chats).toEqual([undefined, 'GROUP-g']);
  expect(error).toHaveBeenCalledOnce();
});

it('tells visitors of the chats that are open to them', async () => {
  const { facade, context } = setUp();
  TestBed.inject(AuthPersistenceService).setAuthStr(encodeJwt({ sub: 'anon', orgId: 'o', scope: ['ORG_ANON'] }));
  facade.routeStateUpdated(visitTo(new OrgProfileRouteState('person'), 'o', 'p'));
  expect(await now(context.chatId)).toBeUndefined();
  facade.routeStateUpdated(visitTo(new ChatRouteState('chat'), ChatId.parse('VENDOR_ANON-o-v-s')));
  expect(`${await now(context.chatId)}`).toBe('VENDOR_ANON-o-v-s');
});

describe('the first network', () => {
  it('is chosen once', async () => {
    const { context } = setUp();
    await context.initNetworkMenuIfNecessary();
    await context.initNetworkMenuIfNecessary();
    expect(networkMenu).toHaveBeenCalledOnce();
  });

  it('is that of a route that comes meanwhile', async () => {
    const { facade, context } = setUp();
    networkMenu.mockImplementation(async () => {
      facade.routeStateUpdated(visitTo(lectures, 'o'));
      return new OrgNetworkMenuState('late', OrgMenuState.HOME);
    });
    await context.initNetworkMenuIfNecessary();
    expect(await now(context.orgId)).toBe('o');
  });

  it('is the administration of the event whose invitations are open', async () => {
    const { facade, context } = setUp();
    facade.routeStateUpdated(visitTo(new OrgRouteState('invite', { sidebarItem: SidebarItem.INVITE }), 'o'));
    await context.initNetworkMenuIfNecessary();
    expect(await now(facade.network)).toMatchObject({ orgId: 'o', orgMenu: OrgMenuState.ADMIN });
    expect(networkMenu).not.toHaveBeenCalled();
  });
});
