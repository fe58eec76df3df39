/*
 * Queries the CMS for the bundle texts and turns the returned list into an object, so that callers
 * can look up perks without searching.
 */
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { map } from 'rxjs';
import { bundleCollectionQuery } from '../../../core/cms/cms-queries';
import { CmsService } from '../../../core/cms/cms-service';

interface BundlePerks {
  bundleType: string;
  bundlePerks?: unknown;
}

/** Loads the editors' texts about the bundles. */
@Injectable({ providedIn: 'root' })
export class ContentfulBundleService {
  private readonly cms = inject(CmsService);

  /** By the bundle's displayed name. */
  getBundlesPerks(): Observable<Partial<Record<string, unknown>>> {
    // A missing collection gives an empty object instead of an error. If two items have the same
    // type, the later one wins.
    return this.cms
      .query<{ bundleModalCollection?: { items: BundlePerks[] } | null }>(bundleCollectionQuery)
      .pipe(
        map(({ data }) =>
          Object.fromEntries((data?.bundleModalCollection?.items ?? []).map(({ bundleType, bundlePerks }) => [bundleType, bundlePerks])),
        ),
      );
  }
}
