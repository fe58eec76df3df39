import type { Observable } from 'rxjs';
import { Subject } from 'rxjs';

/** Why a scan found no passport. Analytics receives these values. */
export enum PassportScanError {
  Timeout = 'timeout',
  NotRecognized = 'not_recognized',
  DocumentExpired = 'expired',
  PermissionDenied = 'permission_denied',
  CameraError = 'camera_error',
  ScanFailed = 'scan_failed',
}

/** The data read from a passport. Fields that it doesn't contain are missing. */
export interface ScannedPassport {
  /** All given names, separated by spaces. */
  givenNames?: string;
  surname?: string;
  /** As the form offers it: "Male" or "Female". */
  gender?: string;
  /** MM/DD/YYYY */
  dateOfBirth?: string;
  /** Countries are two-letter or three-letter codes. */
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

/** Reads passports with the device's camera. Features inject this class. */
export abstract class PassportScanService {
  protected readonly scanResultSubject = new Subject<PassportScanResult>();
  /** Emits the outcome of each scan, and doesn't repeat it for later subscribers. */
  readonly scanResult$: Observable<PassportScanResult> = this.scanResultSubject.asObservable();

  /** Whether passports can be scanned on this device. */
  abstract supported(): Promise<boolean>;
  abstract hasCamera(): Promise<boolean>;
  /** Shows the camera's picture inside the element and looks for a passport. Fails when the scanner can't be started. */
  abstract startScanning(element: HTMLElement): Promise<void>;
  /** Stops looking and releases the camera. */
  abstract stopScanning(): Promise<void>;
}
