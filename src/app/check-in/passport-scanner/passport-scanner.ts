/*
 * Runs one passport scan inside a dialog, from checking the device to closing with a result. After
 * the first render it looks for problems and then starts the camera; outcomes arrive separately
 * through the scan service's stream. A passport closes the dialog with its data, while a rejection
 * stops the camera and shows a message from which the guest can retry or type instead. Every way
 * out sets a shared closing flag first, so that only one of them reports and closes, and a start
 * that is still checking the device gives up.
 */
import { DialogRef } from '@angular/cdk/dialog';
import type { ElementRef } from '@angular/core';
import { afterNextRender, ChangeDetectionStrategy, Component, DestroyRef, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter } from 'rxjs';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { Spinner } from '../../ui/buttons/spinner';
import { ExclamationTriangle } from '../../ui/icons/exclamation-triangle';
import { XMark } from '../../ui/icons/x-mark';
import { BaseModal } from '../../ui/modal/base-modal';
import { closeOnBack } from '../../ui/modal/close-on-back';
import { OpenBook } from './open-book';
import type { PassportScanResult, ScannedPassport } from './passport-scan-service';
import { PassportScanError, PassportScanService } from './passport-scan-service';

/** The scanner's result. */
export interface PassportScannerResult {
  /**
   * Null when the guest left, chose to type, or the camera couldn't be stopped after a successful
   * scan.
   */
  data: ScannedPassport | null;
  /** The guest would rather type. */
  manualEntry: boolean;
}

/**
 * The type demands a message for each reason, so a new member of the enum doesn't compile until it
 * has one here.
 */
const errorMessages: Readonly<Record<PassportScanError, string>> = {
  [PassportScanError.Timeout]: 'Scan timed out. Ensure the passport data page is flat, well-lit, and fully within the frame.',
  [PassportScanError.NotRecognized]:
    'Could not recognize document. Make sure you are scanning the passport data page (the page with your photo).',
  [PassportScanError.DocumentExpired]: 'This passport appears to be expired. Please use a valid, unexpired passport.',
  [PassportScanError.PermissionDenied]:
    'Camera permission is required for scanning. Please enable camera access in your browser or device settings.',
  [PassportScanError.CameraError]: 'Unable to access your camera. Close other apps that may be using it and try again.',
  [PassportScanError.ScanFailed]: 'Scan failed. Try holding your device steady with the passport on a flat surface.',
};

/** In the order in which analytics lists missing fields. */
const FIELDS = [
  'givenNames',
  'surname',
  'gender',
  'dateOfBirth',
  'nationality',
  'birthCountry',
  'number',
  'expirationDate',
  'issuedBy',
] as const satisfies readonly (keyof ScannedPassport)[];

/** Shows the camera's picture until it can read a passport. */
@Component({
  selector: 'shared-passport-scanner',
  imports: [BaseModal, ButtonsPrimary, ButtonsSecondary, ExclamationTriangle, OpenBook, Spinner, XMark],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './passport-scanner.html',
})
export class PassportScanner {
  private readonly scanner = inject(PassportScanService);
  private readonly analytics = inject(GoogleAnalyticsService);
  private readonly dialog = inject<DialogRef<PassportScannerResult>>(DialogRef);
  /**
   * The element must be in the template whatever the state, because a required query throws when
   * it finds nothing.
   */
  private readonly camera = viewChild.required<ElementRef<HTMLElement>>('camera');
  private readonly closeButton = viewChild.required<ElementRef<HTMLElement>>('closeButton');

  protected readonly titleId = this.dialog.config.ariaLabelledBy;
  /**
   * Starts as true because the device checks begin without any action by the guest.
   */
  protected readonly loading = signal(true);
  protected readonly scanning = signal(false);
  protected readonly error = signal<string | undefined>(undefined);
  /** Whether a rejection was reported since the last start. */
  private scanEventFired = false;
  /**
   * Set once and never cleared. It must be set before the first await of a closing method, or a
   * second press or key could close the dialog again while the camera is stopping.
   */
  private isClosing = false;

  constructor() {
    // Subscribes before the camera is started, because the stream doesn't repeat an outcome for
    // those who come late.
    this.scanner.scanResult$.pipe(takeUntilDestroyed()).subscribe((result) => this.handle(result));
    // The camera needs an element to draw into, and that exists only after the first render.
    afterNextRender(() => void this.startScanning());
    // The dialog ignores taps outside it, but Escape and Back still close it.
    this.dialog.keydownEvents
      .pipe(
        filter(({ key }) => key === 'Escape'),
        takeUntilDestroyed(),
      )
      .subscribe(() => void this.close());
    closeOnBack(
      () => true,
      () => void this.close(),
    );
    // Stops the camera however the dialog is closed.
    inject(DestroyRef).onDestroy(() => {
      // The dialog can go away without close() or enterManually(). The flag then keeps a start
      // that is still waiting for the device checks from turning the camera on afterwards.
      this.isClosing = true;
      // Often the second stop, after the one made while closing. Nobody is left to be told of a
      // failure, so it is swallowed rather than left as an unhandled rejection.
      void this.scanner.stopScanning().catch(() => undefined);
    });
  }

  protected retry() {
    // The pressed button disappears, and the focus must stay in the dialog.
    this.closeButton().nativeElement.focus();
    // Begins a new attempt for analytics, so that closing it without an outcome is reported as
    // dismissed again.
    this.scanEventFired = false;
    this.error.set(undefined);
    this.loading.set(true);
    void this.startScanning();
  }

  /**
   * Leaves the dialog with the wish to type. Unlike in close(), a camera that fails to stop
   * changes nothing, since no passport data is returned here.
   */
  protected async enterManually() {
    if (this.isClosing) return;
    this.isClosing = true;
    this.report('manual_entry_fallback');
    await this.scanner.stopScanning().catch(() => undefined);
    this.dialog.close({ data: null, manualEntry: true });
  }

  /**
   * Serves both the guest who leaves, without data, and a successful scan, with data.
   */
  protected async close(data: ScannedPassport | null = null) {
    if (this.isClosing) return;
    this.isClosing = true;
    // A rejection already explains why there is no passport. Timeout and then close gives only
    // "timeout", while timeout, retry and close gives "timeout" and then "dismissed".
    if (!data && !this.scanEventFired) this.report('dismissed');
    // Turns success or failure into a boolean, so a rejected stop can't keep the dialog from
    // closing.
    const hasStopped = await this.scanner.stopScanning().then(
      () => true,
      () => false,
    );
    // Passport data is handed over only when the camera has stopped; otherwise the caller gets
    // null, as after a dismissal.
    this.dialog.close({ data: hasStopped ? data : null, manualEntry: false });
  }

  private async startScanning() {
    const problem = await this.findProblem();
    // The guest may have closed the dialog during the checks, and the camera must not start after
    // that.
    if (this.isClosing) return;
    if (problem) return this.fail(problem);
    try {
      await this.scanner.startScanning(this.camera().nativeElement);
    } catch {
      return this.fail('An error occurred while starting the scanner. Please try again.');
    }
    this.loading.set(false);
    this.scanning.set(true);
  }

  private async findProblem() {
    // A check that fails counts as a no, so the guest sees a message instead of an endless
    // spinner.
    const isTrue = (answer: Promise<boolean>) => answer.catch(() => false);
    // Asked first, so a device that can't scan at all isn't reported as lacking a camera.
    if (!(await isTrue(this.scanner.supported())))
      return 'Scanning is not supported on this device. Please try again with a different device.';
    if (!(await isTrue(this.scanner.hasCamera()))) return 'No camera found. Please check your device settings.';
    return undefined;
  }

  /**
   * Shared by failed checks, failed starts and rejected scans. It clears both states, because the
   * failure may come before or after the camera has started.
   */
  private fail(message: string) {
    this.loading.set(false);
    this.scanning.set(false);
    this.error.set(message);
  }

  /**
   * A success without data and a failure without a reason are both ignored, leaving the dialog as
   * it is.
   */
  private handle({ success, data, reason }: PassportScanResult) {
    if (success && data) this.handleScanSuccess(data);
    else if (reason) this.handleScanRejection(reason);
  }

  private handleScanSuccess(data: ScannedPassport) {
    this.scanning.set(false);
    // Empty strings count as missing, just like absent fields. A passport without a birth country
    // and issuer gives "missing_fields:birthCountry,issuedBy". Missing fields don't keep the scan
    // from succeeding.
    const missing = FIELDS.filter((field) => !data[field]);
    this.report(missing.length ? `missing_fields:${missing.join(',')}` : 'success');
    void this.close(data);
  }

  private handleScanRejection(reason: PassportScanError) {
    // Must be set before the guest can close the dialog, or the same attempt would also be
    // reported as dismissed.
    this.scanEventFired = true;
    this.report(reason);
    // The fallback covers a reason outside the enum, which the types rule out but a running
    // program could still deliver.
    this.fail(errorMessages[reason] ?? 'An error occurred while scanning.');
    // Releases the camera while the message is shown; a retry starts it again.
    void this.scanner.stopScanning().catch(() => undefined);
  }

  /** Reports only what happened and the names of fields, never a value from the passport. */
  private report(event_detail: string) {
    this.analytics.pushTag({ event: 'passport_scan', event_detail });
  }
}
