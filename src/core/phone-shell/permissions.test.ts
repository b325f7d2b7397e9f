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

  it.each([
    [30, DENIED_ONCE],
    [29, DENIED_ALWAYS],
    [undefined, DENIED_ALWAYS],
  ])('at API level %s takes a camera that is "denied always" as %s, until a request has proved it', async (level, atFirst) => {
    const { service, diagnostic } = inFakePhoneShell(NativeCameraAuthorizationService);
    diagnostic.apiLevel.mockResolvedValue(level);
    diagnostic.cameraStatus.mockResolvedValue('DENIED_ALWAYS');
    diagnostic.requestCamera.mockResolvedValueOnce('DENIED_ONCE').mockResolvedValueOnce('DENIED_ALWAYS');

    await service.requestCameraAuthorization();
    expect(await service.cameraAuthorizationStatus()).toBe(atFirst);
    await service.requestCameraAuthorization();
    expect(await service.cameraAuthorizationStatus()).toBe(DENIED_ALWAYS);
  });

  it('fails for a state that it does not know', async () => {
    const { service, diagnostic } = inFakePhoneShell(NativeCameraAuthorizationService);
    diagnostic.cameraStatus.mockResolvedValue('PERHAPS');
    await expect(service.cameraAuthorizationStatus()).rejects.toThrow('unknown status: PERHAPS');
  });
});
