/*
 * Checks which camera is asked for, what the subscriber sees and that every camera is switched off
 * again. The browser's media devices are replaced by mocks: each test queues the streams or errors
 * that getUserMedia gives, then reads the pictures emitted and the cameras wished for. Undefined
 * among the pictures means that there is none yet. Advancing the fake timers by 0 ms lets pending
 * promises settle.
 */
import { TestBed } from '@angular/core/testing';
import { log } from '../log/logger';
import { inFakePhoneShell } from '../phone-shell/phone-shell.testing';
import { CameraService } from './camera.service';

describe('CameraService', () => {
  const list = ['back', 'front'].map((deviceId) => ({ deviceId, label: deviceId, kind: 'videoinput' }));
  const mediaDevices = { getUserMedia: vi.fn(), enumerateDevices: vi.fn(async () => list) };

  /** A camera that is on until its track is stopped. */
  function camera() {
    // A real EventTarget, so that a test can dispatch "ended" as if the camera were unplugged.
    const track = Object.assign(new EventTarget(), { stop: vi.fn() });
    return { track, stream: { getTracks: () => [track] } };
  }

  // One entry per request: the device id if an exact one was demanded, otherwise the facing mode.
  // "environment" therefore means that no particular camera was named.
  const wished = () => mediaDevices.getUserMedia.mock.calls.map(([{ video }]) => video.deviceId?.exact ?? video.facingMode);

  beforeEach(() => {
    vi.useFakeTimers();
    vi.spyOn(log, 'warn').mockReturnValue();
    vi.stubGlobal('isSecureContext', true);
    vi.stubGlobal('navigator', { mediaDevices });
    // The mocks are shared by all tests; without the reset, wished() would also list the requests
    // of earlier ones.
    mediaDevices.getUserMedia.mockReset();
  });

  afterEach(() => {
    vi.unstubAllGlobals();
    vi.restoreAllMocks();
    vi.useRealTimers();
  });

  it('runs the camera at the back, then the chosen one, and one at a time', async () => {
    const [back, front] = [camera(), camera()];
    mediaDevices.getUserMedia.mockResolvedValueOnce(back.stream).mockResolvedValueOnce(front.stream);
    const service = TestBed.inject(CameraService);
    const pictures: unknown[] = [];
    const watching = service.picture.subscribe((picture) => pictures.push(picture));
    await vi.advanceTimersByTimeAsync(0);
    service.choose(list[1]!);
    // Expected before any waiting: the old camera has to stop at once, not when the new one
    // delivers its picture.
    expect(back.track.stop).toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(0);
    expect(pictures).toEqual([undefined, back.stream, undefined, front.stream]);
    expect(wished()).toEqual(['environment', 'front']);
    watching.unsubscribe();
    expect(front.track.stop).toHaveBeenCalled();
  });

  it('releases a camera that the user allows after leaving', async () => {
    const late = camera();
    mediaDevices.getUserMedia.mockResolvedValue(late.stream);
    // Unsubscribes before the promise of getUserMedia has settled. The stream arrives with nobody
    // watching, and its track must still be stopped or the camera would stay on.
    TestBed.inject(CameraService).picture.subscribe().unsubscribe();
    await vi.advanceTimersByTimeAsync(0);
    expect(late.track.stop).toHaveBeenCalled();
  });

  it('takes another camera when the chosen one is unplugged', async () => {
    // The front camera comes first here, because it is chosen before anybody subscribes.
    const [front, back] = [camera(), camera()];
    mediaDevices.getUserMedia.mockResolvedValueOnce(front.stream).mockResolvedValueOnce(back.stream);
    const service = TestBed.inject(CameraService);
    service.choose(list[1]!);
    const watching = service.picture.subscribe();
    await vi.advanceTimersByTimeAsync(0);
    // The next listing lacks the front camera, so the second request must fall back to the facing
    // mode instead of naming the lost device.
    mediaDevices.enumerateDevices.mockResolvedValueOnce([list[0]!]);
    front.track.dispatchEvent(new Event('ended'));
    await vi.advanceTimersByTimeAsync(1_000);
    expect(wished()).toEqual(['front', 'environment']);
    watching.unsubscribe();
  });

  it.each([
    ['NotAllowedError', true, 'REFUSED'],
    ['NotFoundError', true, 'NO_CAMERA'],
    ['NotReadableError', true, 'IN_USE'],
    ['TypeError', false, 'INSECURE_PAGE'],
  ])('tells what %s means, and can be asked again', async (name, isSecure, fault) => {
    vi.stubGlobal('isSecureContext', isSecure);
    const { stream } = camera();
    // Only the first request fails. Trying again clears the fault with undefined before the stream
    // arrives, which makes four pictures in all.
    mediaDevices.getUserMedia.mockRejectedValueOnce(new DOMException('', name)).mockResolvedValueOnce(stream);
    const service = TestBed.inject(CameraService);
    const pictures: unknown[] = [];
    const watching = service.picture.subscribe((picture) => pictures.push(picture));
    await vi.advanceTimersByTimeAsync(0);
    service.tryAgain();
    await vi.advanceTimersByTimeAsync(0);
    expect(pictures).toEqual([undefined, fault, undefined, stream]);
    watching.unsubscribe();
  });

  it('asks the phone before the web view', async () => {
    const { service, diagnostic } = inFakePhoneShell(CameraService);
    // The phone's own refusal is enough: the fault is reported, and getUserMedia is not called at
    // all.
    diagnostic.requestCamera.mockResolvedValue('DENIED_ONCE');
    const pictures: unknown[] = [];
    const watching = service.picture.subscribe((picture) => pictures.push(picture));
    await vi.advanceTimersByTimeAsync(0);
    expect(pictures).toEqual([undefined, 'REFUSED']);
    expect(wished()).toEqual([]);
    watching.unsubscribe();
  });
});
