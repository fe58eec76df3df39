import { computed, DOCUMENT, inject, signal } from '@angular/core';

/** Describes the platform that the app runs on, and whether its layout is compact. Features inject this class. */
export abstract class PlatformService {
  static readonly COMPACT_QUERY = '(max-width: 63.99875rem)';

  private readonly compact = signal(false);
  readonly compactViewport = this.compact.asReadonly();
  readonly isCompactLayout = computed(() => this.isMobile() || this.compactViewport());

  /** Values such as "ios" and "17.5". Empty until `initialize` has read them. */
  abstract readonly operatingSystemName: string;
  abstract readonly operatingSystemVersion: string;
  abstract readonly browserName: string;
  abstract readonly browserVersion: string;
  /** The platform's name for services, such as "ios_app". */
  abstract readonly platform: string;

  constructor() {
    const query = inject(DOCUMENT).defaultView?.matchMedia(PlatformService.COMPACT_QUERY);
    this.compact.set(!!query?.matches);
    query?.addEventListener('change', ({ matches }) => this.compact.set(matches));
  }

  abstract initialize(): Promise<void>;
  abstract isIos(): boolean;
  abstract isAndroid(): boolean;
  abstract isSafari(): boolean;
  abstract isMobile(): boolean;
}
