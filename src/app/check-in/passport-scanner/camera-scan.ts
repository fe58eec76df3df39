import { inject, Injectable } from '@angular/core';
import { ErrorService } from '../../platform/errors/error-service';
import { CameraView } from './camera-view';
import { judgeSights } from './judge-sights';
import type { PassportScanResult } from './passport-scan-service';
import { PassportScanError } from './passport-scan-service';
import { START_READER } from './reading/picture-reader';

/** The back camera if there are two, with enough resolution for the small print. */
const CAMERA: MediaStreamConstraints = {
  video: { facingMode: 'environment', width: { ideal: 1920 }, height: { ideal: 1080 } },
};
/** The pause between two pictures, to give the phone's processor a rest. */
const PAUSE = 60;

type Tell = (result: PassportScanResult) => void;

/** Shows the camera's picture in an element and looks for a passport in it, until it has found one or the scan is aborted. */
@Injectable({ providedIn: 'root' })
export class CameraScan {
  private readonly startReader = inject(START_READER);
  private readonly errors = inject(ErrorService);

  async start(element: HTMLElement, scan: AbortController, found: Tell) {
    // Tells it in a separate task, so that the caller first learns that the scan has started.
    const tell: Tell = (result) =>
      void setTimeout(() => {
        if (scan.signal.aborted) return;
        scan.abort();
        found(result);
      });
    let stream: MediaStream;
    try {
      stream = await navigator.mediaDevices.getUserMedia(CAMERA);
    } catch (failure) {
      return tell({ success: false, reason: reasonOf(failure) });
    }
    const view = new CameraView(element, stream);
    scan.signal.addEventListener('abort', () => view.remove());
    // The traveller may have left while being asked for the camera.
    if (scan.signal.aborted || !view.isShown) return view.remove();
    stream
      .getVideoTracks()
      .forEach((track) => track.addEventListener('ended', () => tell({ success: false, reason: PassportScanError.CameraError }), scan));
    try {
      await view.play();
    } catch (failure) {
      if (scan.signal.aborted) return;
      scan.abort();
      throw failure;
    }
    void this.look(view, scan, tell);
  }

  private async look(view: CameraView, scan: AbortController, tell: Tell) {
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
      tell(outcome);
    } catch (failure) {
      this.errors.processError(failure);
      tell({ success: false, reason: PassportScanError.ScanFailed });
    }
  }
}

const reasonOf = (failure: unknown) =>
  failure instanceof DOMException && ['NotAllowedError', 'SecurityError'].includes(failure.name)
    ? PassportScanError.PermissionDenied
    : PassportScanError.CameraError;
