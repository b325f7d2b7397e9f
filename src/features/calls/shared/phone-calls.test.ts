import { TestBed } from '@angular/core/testing';
import { ChatId } from '@core/ids/chat-id';
import { ExternalLinkService } from '@core/links/external-link.service';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { MessageType } from '@core/messages/message-type.api';
import { LoginService } from '@core/session/login.service';
import { type CurrentCall, PhoneService, PhoneState, PhoneType } from '@repositories/phone/phone.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { BehaviorSubject, of } from 'rxjs';
import { LazyPhoneCallService } from './lazy-phone-call.service';
import { PhoneCallService } from './phone-call.service';

describe('LazyPhoneCallService', () => {
  const chatId = ChatId.fromPairId('anna', 'ben');
  const done = (model: object) => of({ status: 'SUCCESS', model });
  const refused = (reason: string) => of({ status: 'ERROR', reason });
  const phone = { phoneId: 'a', phoneType: PhoneType.JITSI as PhoneType, creatorId: 'anna' };
  const current = new BehaviorSubject<CurrentCall | undefined>(undefined);
  const phones = { current, create: vi.fn(), join: vi.fn(), hangup: vi.fn() };
  const links = { preparePopupBlocker: vi.fn(), openIndirect: vi.fn() };
  const showErrorPopup = vi.spyOn(ErrorNotificationService.prototype, 'showErrorPopup');
  let calls: LazyPhoneCallService;
  let joined: unknown[];
  let announced: string[];

  beforeEach(() => {
    current.next(undefined);
    phones.create.mockReset().mockReturnValue(done(phone));
    phones.join.mockReset().mockReturnValue(done({ phone, token: 'secret' }));
    showErrorPopup.mockReset().mockResolvedValue();
    TestBed.configureTestingModule({
      providers: [
        { provide: PhoneService, useValue: phones },
        { provide: ExternalLinkService, useValue: links },
        { provide: LoginService, useValue: { accountId: () => 'anna' } },
      ],
    });
    calls = TestBed.inject(LazyPhoneCallService);
    [joined, announced] = [[], []];
    TestBed.inject(IncomingMessageService).on(MessageType.PHONE_CHANGE, (it: { readonly phoneId: string }) => announced.push(it.phoneId));
    TestBed.inject(PhoneCallService).joined.subscribe((it) => joined.push(it));
  });

  it('joins a new call at once, and is busy until every call has settled', async () => {
    const busy: boolean[] = [];
    calls.inProgress.subscribe((it) => busy.push(it));
    phones.create.mockReturnValueOnce(refused('CreatePhoneReason.FORBIDDEN'));
    const results = await Promise.all([calls.create({ chatId, joinImmediately: true }), calls.createEvent({ chatId, eventId: 'lunch' })]);
    expect(results).toEqual([false, true]);
    expect(joined).toEqual([{ phone, token: 'secret' }]);
    expect(announced).toEqual(['a']);
    expect(showErrorPopup).toHaveBeenCalledOnce();
    expect(busy).toEqual([false, true, false]);
  });

  it.each([
    ['joins when somebody answers', PhoneState.IN_CALL, 1],
    ['does not join when nobody answers', PhoneState.HANGUP, 0],
  ])('%s, if the user waits outside', async (_, answer, joins) => {
    const become = (state: PhoneState) => current.next({ phone, state, isRinging: false } as CurrentCall);
    become(PhoneState.RINGING);
    expect(await calls.create({ chatId, joinImmediately: false })).toBe(true);
    expect(phones.join).not.toHaveBeenCalled();
    become(answer);
    current.next(undefined);
    await vi.waitFor(() => expect(phones.join).toHaveBeenCalledTimes(joins));
  });

  it('joins the call of somebody who has called at the same time', async () => {
    phones.create.mockReturnValue(done({ ...phone, creatorId: 'ben' }));
    await calls.create({ chatId, joinImmediately: false });
    expect(phones.join).toHaveBeenCalledOnce();
  });

  it.each([
    ['leaves the current call', PhoneState.IN_CALL, 1],
    ['leaves no call that is over', PhoneState.HANGUP, 0],
  ])('%s', async (_, state, hangups) => {
    phones.hangup.mockReset().mockReturnValue(done(phone));
    current.next({ phone, state, isRinging: false } as CurrentCall);
    expect(await calls.stop()).toBe(true);
    expect(phones.hangup).toHaveBeenCalledTimes(hangups);
  });

  it.each([
    ['EXPIRED', 'This call has already ended.'],
    ['FORBIDDEN', 'You do not have access to this call.'],
  ])('says why a call is refused as %s', async (reason, text) => {
    phones.join.mockReturnValue(refused(`JoinPhoneReason.${reason}`));
    expect(await calls.joinId('a')).toBe(false);
    expect(showErrorPopup.mock.calls).toEqual([[text]]);
    expect(joined).toEqual([]);
  });

  it("opens another provider's call in the tab of the click, which closes if the call is refused", async () => {
    const popup = { tab: { close: vi.fn() } };
    links.preparePopupBlocker.mockReturnValue(popup);
    const session = { chatId, eventId: 'talk', phoneType: PhoneType.URL };
    phones.join.mockReturnValueOnce(done({ phone: { phoneId: 'a', phoneType: PhoneType.URL, url: 'https://meet.test/talk' } }));
    await calls.createEvent(session);
    expect(links.openIndirect.mock.calls).toEqual([['https://meet.test/talk', popup]]);
    phones.join.mockReturnValueOnce(refused('JoinPhoneReason.FORBIDDEN'));
    await calls.createEvent(session);
    expect(popup.tab.close).toHaveBeenCalledOnce();
    expect(joined).toEqual([]);
  });

  it.each([false, true])('closes the tab of the click before a question that it would hide: %s', async (isSure) => {
    const popup = { tab: { close: vi.fn() } };
    links.preparePopupBlocker.mockReset().mockReturnValue(popup);
    const mayEnter = async (asks: () => void) => {
      expect([links.preparePopupBlocker, popup.tab.close].map((it) => it.mock.calls.length)).toEqual([1, 0]);
      asks();
      expect(popup.tab.close).toHaveBeenCalledOnce();
      return isSure;
    };
    await calls.createEvent({ chatId, eventId: 'talk', phoneType: PhoneType.URL, mayEnter });
    expect(phones.create).toHaveBeenCalledTimes(Number(isSure));
  });
});
