import { inject, Injectable, Injector } from '@angular/core';
import { lazily } from '../../platform/loading/lazily';
import { PassportScanService } from './passport-scan-service';

/** Reads the machine-readable lines of a passport on the device itself: no picture leaves it, and none is kept. */
@Injectable()
export class CameraPassportScanService extends PassportScanService {
  private readonly injector = inject(Injector);
  private scan?: AbortController;

  override supported() {
    // Only a secure page has media devices.
    return Promise.resolve(!!(navigator.mediaDevices as MediaDevices | undefined)?.getUserMedia && typeof Worker === 'function');
  }

  override async hasCamera() {
    const devices = await navigator.mediaDevices.enumerateDevices();
    return devices.some(({ kind }) => kind === 'videoinput');
  }

  override async startScanning(element: HTMLElement) {
    this.scan?.abort();
    const scan = (this.scan = new AbortController());
    const { CameraScan } = await lazily(() => import('./camera-scan'));
    // The traveller may have left in the meantime.
    if (scan.signal.aborted) return;
    await this.injector.get(CameraScan).start(element, scan, (result) => this.scanResultSubject.next(result));
  }

  override stopScanning() {
    this.scan?.abort();
    return Promise.resolve();
  }
}
