import type { Observable } from 'rxjs';

/** The oldest version of the app that still works, and where the next one is. */
export interface PlatformVersion {
  /** The store's page. */
  url: string;
  /** Such as "2.4.0". */
  minVersion: string;
}

/** What a traveller reads whose app is too old. */
export interface AppUpdateInfo {
  title?: string | null;
  message?: string | null;
  updateButtonText?: string | null;
  cancelButtonText?: string | null;
  ios?: PlatformVersion | null;
  android?: PlatformVersion | null;
}

/** Reads the texts that the airline's editors write. */
export abstract class CmsService {
  abstract getAppUpdateInfo(id?: string): Observable<AppUpdateInfo | null | undefined>;
}
