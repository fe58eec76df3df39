import { inject, Injectable } from '@angular/core';
import { ErrorService } from '../../platform/errors/error-service';
import { CameraView } from './camera-view';
import { judgeSights } from './judge-sights';
import type { PassportScanResult } from './passport-scan-service';
import { PassportScanError, PassportScanService } from './passport-scan-service';
import { START_READER } from './reading/picture-reader';

/** The back camera if there are two, with enough resolution for the small print. */
const CAMERA: MediaStreamConstraints = {
  video: { facingMode: 'environment', width: { ideal: 1920 }, height: { ideal: 1080 } },
};
/** The pause between two pictures, to give the phone's processor a rest. */
const PAUSE = 60;

/** Reads the machine-readable lines of a passport on the device itself: no picture leaves it, and none is kept. */
@Injectable()
export class CameraPassportScanService extends PassportScanService {
  private readonly startReader = inject(START_READER);
  private readonly errors = inject(ErrorService);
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
    let stream: MediaStream;
    try {
      stream = await navigator.mediaDevices.getUserMedia(CAMERA);
    } catch (failure) {
      this.tellSoon({ success: false, reason: reasonOf(failure) }, scan);
      return;
    }
    const view = new CameraView(element, stream);
    scan.signal.addEventListener('abort', () => view.remove());
    // The traveller may have left while being asked for the camera.
    if (scan.signal.aborted || !view.isShown) return view.remove();
    stream
      .getVideoTracks()
      .forEach((track) =>
        track.addEventListener('ended', () => this.tellSoon({ success: false, reason: PassportScanError.CameraError }, scan), scan),
      );
    try {
      await view.play();
    } catch (failure) {
      if (scan.signal.aborted) return;
      scan.abort();
      throw failure;
    }
    void this.look(view, scan);
  }

  override stopScanning() {
    this.scan?.abort();
    return Promise.resolve();
  }

  private async look(view: CameraView, scan: AbortController) {
    const [reader, judge, begun] = [this.startReader(), judgeSights(), Date.now()];
    scan.signal.addEventListener('abort', () => reader.end());
    try {
      let outcome: PassportScanResult | undefined;
      while (!outcome) {
        await new Promise((resolve) => setTimeout(resolve, PAUSE));
        // A view that is gone must not keep the camera.
        if (!view.isShown) scan.abort();
        if (scan.signal.aborted) return;
        const picture = view.takePicture();
        outcome = judge(picture ? await reader.read(picture) : { is: 'nothing' }, Date.now() - begun);
      }
      this.tellSoon(outcome, scan);
    } catch (failure) {
      this.errors.processError(failure);
      this.tellSoon({ success: false, reason: PassportScanError.ScanFailed }, scan);
    }
  }

  /** Emits in a separate task, so that the caller first learns that the scan has started. */
  private tellSoon(result: PassportScanResult, scan: AbortController) {
    setTimeout(() => {
      if (scan.signal.aborted) return;
      scan.abort();
      this.scanResultSubject.next(result);
    });
  }
}

const reasonOf = (failure: unknown) =>
  failure instanceof DOMException && ['NotAllowedError', 'SecurityError'].includes(failure.name)
    ? PassportScanError.PermissionDenied
    : PassportScanError.CameraError;
