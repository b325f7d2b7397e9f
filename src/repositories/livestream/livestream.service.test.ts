import { TestBed } from '@angular/core/testing';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { LivestreamJson, LivestreamStatus, LivestreamType } from './livestream.api';
import { LivestreamService, LivestreamSource } from './livestream.service';

describe('LivestreamService', () => {
  const read = vi.fn();
  let livestreams: LivestreamService;
  const put = (json: Partial<LivestreamJson>) =>
    livestreams.put('expo', [{ livestreamId: 'stage', ctime: 1, mtime: 1, ...json }], {})[0] as LivestreamSource;

  beforeEach(() => {
    vi.useFakeTimers();
    TestBed.configureTestingModule({ providers: provideStoreWith(({ url }, request) => read(url, request) ?? { success: false }) });
    livestreams = TestBed.inject(LivestreamService);
  });

  afterEach(() => vi.useRealTimers());

  it('reads what organisers edit only where there is a name', () => {
    const stream = { rtmp: 'rtmp://ingest.test', key: 'k' };
    expect(put({ stream })).toMatchObject({ livestreamType: LivestreamType.MUX, status: LivestreamStatus.AFTER });
    expect(put({ stream }).stream).toBeUndefined();
    expect(put({ stream, name: 'Main stage', status: 'LIVE' })).toMatchObject({
      name: 'Main stage',
      stream,
      status: LivestreamStatus.LIVE,
    });
  });

  it('reads changed streams again', () => {
    put({});
    const data = { orgId: 'expo', livestreamIds: ['stage'] };
    TestBed.inject(IncomingMessageService).handleReply([{ type: 'LIVESTREAM_CHANGE', data }]);
    vi.advanceTimersByTime(400);
    expect(read).toHaveBeenCalledWith('/api/v1/livestream/read', { orgId: 'expo', livestreamIdList: ['stage'] });
  });
});
