import { OrgFileId, ProfileFileId, VendorAnswerFileId } from '@core/ids/org-ids';
import { from } from 'rxjs';
import { blurb, get, orgId, wireFormat } from '../wire-format.testing';
import { ExternalJsonWebTokenService } from './external-json-web-token.service';
import { SignedUrlService } from './signed-url.service';
import { TempFileType } from './temp-file.api';
import { TempFileFacade } from './temp-file.facade';

const wire = wireFormat([
  ['/api/v1/file/url', () => from(get(SignedUrlService).fresh('plan')), { fileId: 'plan' }],
  ['/api/v1/file/org/url', () => from(get(SignedUrlService).fresh(OrgFileId.make(orgId, 'plan'))), { orgId, fileId: 'plan' }],
  [
    '/api/v1/file/profile/url',
    () => from(get(SignedUrlService).fresh(ProfileFileId.make('ann', 'hello'))),
    { profileId: 'ann', fileId: 'hello' },
  ],
  [
    '/api/v1/vendor/url',
    () => from(get(SignedUrlService).fresh(VendorAnswerFileId.make(orgId, 'acme', 'insurance'))),
    { orgId, vendorId: 'acme', customId: 'insurance' },
  ],
  ['/api/v1/file/url-blurb', () => get(SignedUrlService).blurb(blurb, true), { chatId: 'LECTURE-expo-talk', blurbId: '7' }],
  [
    '/api/v1/ext/jwt/create',
    () => get(ExternalJsonWebTokenService).replaceUrlTemplate(orgId, '/quiz?{jwt:quiz}'),
    { orgId, clientId: 'quiz' },
  ],
]);

it('has an uploaded file checked under the id that it was given', () => {
  wire.reply = () => ({ success: true, tempFileId: 't1', filename: 'uploads/t1', fileType: 'IMAGE' });
  get(TempFileFacade).save(new Blob(), TempFileType.EVENT_PHOTO, 'hall.png', 0).subscribe();
  expect(wire.sent).toEqual([
    ['/api/v1/file/temp/create', { tempFileType: 'EVENT_PHOTO' }],
    ['/api/v1/file/temp/finish', { tempFileType: 'EVENT_PHOTO', tempFileId: 't1' }],
  ]);
});
