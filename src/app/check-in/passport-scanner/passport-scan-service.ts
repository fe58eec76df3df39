import type { Observable } from 'rxjs';
import { Subject } from 'rxjs';

/** Why a scan brought no passport. Analytics gets these words. */
export enum PassportScanError {
  Timeout = 'timeout',
  NotRecognized = 'not_recognized',
  DocumentExpired = 'expired',
  PermissionDenied = 'permission_denied',
  CameraError = 'camera_error',
  ScanFailed = 'scan_failed',
}

/** What the passport itself says. A field that it doesn't tell is missing. */
export interface ScannedPassport {
  /** All of them, a blank between each. */
  givenNames?: string;
  surname?: string;
  /** As the form offers it: "Male" or "Female". */
  gender?: string;
  /** MM/DD/YYYY */
  dateOfBirth?: string;
  /** Countries by two or three letters. */
  nationality?: string;
  birthCountry?: string;
  number?: string;
  /** MM/DD/YYYY */
  expirationDate?: string;
  issuedBy?: string;
}

export interface PassportScanResult {
  success: boolean;
  data?: ScannedPassport;
  reason?: PassportScanError;
}

/** Reads passports with the device's camera. Features ask for this class. */
export abstract class PassportScanService {
  protected readonly scanResultSubject = new Subject<PassportScanResult>();
  /** Each outcome of a scan, for whoever listens at that moment. */
  readonly scanResult$: Observable<PassportScanResult> = this.scanResultSubject.asObservable();

  /** Whether passports can be scanned on this device. */
  abstract supported(): Promise<boolean>;
  abstract hasCamera(): Promise<boolean>;
  /** Shows what the camera sees inside the element and looks for a passport. Fails when the scanner can't be started. */
  abstract startScanning(element: HTMLElement): Promise<void>;
  /** Stops looking and lets go of the camera. */
  abstract stopScanning(): Promise<void>;
}
