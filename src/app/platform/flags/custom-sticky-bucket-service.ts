import { inject, Injectable } from '@angular/core';
import type { StickyAssignmentsDocument } from '@growthbook/growthbook';
import { StickyBucketService } from '@growthbook/growthbook';
import { firstValueFrom } from 'rxjs';
import { StorageService } from '../storage/storage-service';

const PREFIX = 'gbStickyBuckets__';

/** Remembers on the device which variation of an experiment a visitor saw, so that the next launch shows the same one. */
@Injectable({ providedIn: 'root' })
export class CustomStickyBucketService extends StickyBucketService {
  private readonly storage = inject(StorageService);

  constructor() {
    super({ prefix: PREFIX });
  }

  /** Unreadable assignments count as missing. */
  override async getAssignments(attributeName: string, attributeValue: string) {
    const key = this.getKey(attributeName, attributeValue);
    const stored = await firstValueFrom(this.storage.getItem<StickyAssignmentsDocument>(key)).catch(() => null);
    return stored?.attributeName && stored.attributeValue && stored.assignments ? stored : null;
  }

  override async saveAssignments(document: StickyAssignmentsDocument) {
    const key = this.getKey(document.attributeName, document.attributeValue) as `${typeof PREFIX}${string}`;
    await firstValueFrom(this.storage.setItem(key, document)).catch(() => undefined);
  }
}
