import { inject, Injectable } from '@angular/core';
import { OrgLivestreamId } from '@core/ids/org-ids';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { MessageType } from '@core/messages/message-type.api';
import { entityService } from '@core/store/entity-service';
import { embeddedVideo } from '../media/video';
import { livestreamApi } from './livestream.api';

/** What organisers stream from an encoder. It is not cached on the device, as the key is a secret. */
@Injectable({ providedIn: 'root' })
export class LivestreamService extends entityService({
  name: 'livestream',
  id: OrgLivestreamId,
  api: livestreamApi,
  empty: { livestreamId: '', mtime: 0, name: '' },
  model: ({ video }) => ({ video: video ? embeddedVideo(video) : undefined }),
  source: ({ name, stream }) => (name === undefined ? undefined : { name, server: stream?.rtmp ?? '', key: stream?.key ?? '' }),
}) {
  constructor() {
    super();
    inject(IncomingMessageService).on(MessageType.LIVESTREAM_CHANGE, (change: { readonly orgId: string }) =>
      this.reload(({ orgId }) => orgId === change.orgId),
    );
  }
}
