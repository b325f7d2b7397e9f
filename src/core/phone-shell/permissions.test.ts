import { log } from '../log/logger';
import { NativeCameraAuthorizationService } from './native-camera-authorization.service';
import { NativeDiagnosticService } from './native-diagnostic.service';
import { PermissionStatus } from './permission-status';
import { inFakePhoneShell } from './phone-shell.testing';

describe('permissions', () => {
  const { DENIED_ALWAYS, DENIED_ONCE, RESTRICTED } = PermissionStatus;

  beforeEach(() => vi.spyOn(log, 'debug').mockReturnValue());
  afterEach(() => vi.restoreAllMocks());

  it.each([
    ['android', DENIED_ONCE, 'by Android', 'notifications'],
    ['ios', RESTRICTED, 'by iOS', 'app'],
  ] as const)('asks %s about push in its own way', async (platform, status, answer, settings) => {
    const { service, diagnostic } = inFakePhoneShell(NativeDiagnosticService, platform);
    diagnostic.permissionStatus.mockResolvedValue('DENIED_ONCE');
    diagnostic.remoteNotificationStatus.mockResolvedValue('RESTRICTED');
    diagnostic.requestPermission.mockResolvedValue('by Android');
    diagnostic.requestRemoteNotifications.mockResolvedValue('by iOS');

    expect(await service.pushPermissionAuthorizationStatus()).toBe(status);
    expect(await service.requestPushPermission()).toBe(answer);
    await service.switchToNotificationSettings();
    expect(diagnostic.switchToSettings.mock.calls).toEqual([[settings]]);
  });

  it('asks for the camera', async () => {
    const { service, diagnostic } = inFakePhoneShell(NativeCameraAuthorizationService);
    diagnostic.requestCamera.mockResolvedValue('DENIED_ALWAYS');
    expect(await service.requestCameraAuthorization()).toBe(DENIED_ALWAYS);
  });

  it('fails for a state that it does not know', async () => {
    const { service, diagnostic } = inFakePhoneShell(NativeCameraAuthorizationService);
    diagnostic.requestCamera.mockResolvedValue('PERHAPS');
    await expect(service.requestCameraAuthorization()).rejects.toThrow('unknown status: PERHAPS');
  });
});
