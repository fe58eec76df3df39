import { TestBed } from '@angular/core/testing';
import { ErrorService } from '../../platform/errors/error-service';
import { CameraPassportScanService } from './camera-passport-scan-service';
import { CameraView } from './camera-view';
import type { PassportScanResult } from './passport-scan-service';
import { START_READER } from './reading/picture-reader';
import type { Sight } from './reading/read-picture';

const passport = { surname: 'SATO', expirationDate: '05/01/2099' };

function start(read: () => Promise<Sight> = () => Promise.resolve({ is: 'nothing' })) {
  const track = Object.assign(new EventTarget(), { stop: vi.fn() });
  const stream = { getTracks: () => [track], getVideoTracks: () => [track] };
  const getUserMedia = vi.fn(() => Promise.resolve(stream as unknown as MediaStream));
  vi.stubGlobal('navigator', { mediaDevices: { getUserMedia } });
  vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue();
  vi.spyOn(CameraView.prototype, 'takePicture').mockReturnValue({ width: 1, height: 1, data: new Uint8ClampedArray(4) });
  const [end, processError] = [vi.fn(), vi.fn()];
  TestBed.configureTestingModule({
    providers: [
      CameraPassportScanService,
      { provide: START_READER, useValue: () => ({ read, end }) },
      { provide: ErrorService, useValue: { processError } },
    ],
  });
  const service = TestBed.inject(CameraPassportScanService);
  const outcomes: PassportScanResult[] = [];
  service.scanResult$.subscribe((outcome) => outcomes.push(outcome));
  const host = document.body.appendChild(document.createElement('div'));
  return { service, outcomes, host, track, getUserMedia, end };
}

afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  document.body.replaceChildren();
});

it('emits the passport and releases the camera', async () => {
  const { service, outcomes, host, track, end } = start(() => Promise.resolve({ is: 'passport', passport }));
  await service.startScanning(host);
  await vi.waitFor(() => expect(outcomes).toEqual([{ success: true, data: passport }]));
  expect([track.stop, end].map((each) => each.mock.calls.length)).toEqual([1, 1]);
  expect(host.children).toHaveLength(0);
});

it.each([
  ['NotAllowedError', 'permission_denied'],
  ['NotReadableError', 'camera_error'],
])('reports %s only after the start has finished', async (name, reason) => {
  const { service, outcomes, host, getUserMedia } = start();
  getUserMedia.mockRejectedValue(new DOMException('', name));
  await service.startScanning(host);
  expect(outcomes).toEqual([]);
  await vi.waitFor(() => expect(outcomes).toEqual([{ success: false, reason }]));
});

it('releases a camera that is granted after the traveller has left', async () => {
  const { service, outcomes, host, track, getUserMedia } = start();
  const stream = await getUserMedia();
  getUserMedia.mockClear();
  let grant!: () => void;
  getUserMedia.mockReturnValue(new Promise((resolve) => (grant = () => resolve(stream))));
  const starting = service.startScanning(host);
  await vi.waitFor(() => expect(getUserMedia).toHaveBeenCalled());
  await service.stopScanning();
  grant();
  await starting;
  expect(track.stop).toHaveBeenCalled();
  expect(host.children).toHaveLength(0);
  expect(outcomes).toEqual([]);
});

it('releases the camera when its view is removed', async () => {
  const { service, host, track } = start();
  await service.startScanning(host);
  host.remove();
  await vi.waitFor(() => expect(track.stop).toHaveBeenCalled());
});

it.each([
  ['the camera disconnects', 'camera_error', (track: EventTarget) => track.dispatchEvent(new Event('ended')), undefined],
  ['the reader fails', 'scan_failed', () => undefined, () => Promise.reject(new Error('no worker'))],
])('reports when %s', async (_, reason, happen, read) => {
  const { service, outcomes, host, track } = start(read);
  await service.startScanning(host);
  happen(track);
  await vi.waitFor(() => expect(outcomes).toEqual([{ success: false, reason }]));
  expect(track.stop).toHaveBeenCalled();
});
