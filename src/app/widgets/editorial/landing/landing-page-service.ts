import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import type { LandingPageEntry } from '../../../core/cms/cms-content';
import { CmsService } from '../../../core/cms/cms-service';

/** Identifiers are long and have no hyphens, unlike the names of pages. */
export const isLandingPageIdentifier = (text: string) => /[a-z0-9]{21}/i.test(text);

/** Finds a page that an editor has built, by its identifier or by its name. */
@Injectable({ providedIn: 'root' })
export class LandingPageService {
  private readonly cms = inject(CmsService);

  getLandingPage(id = '', slug = ''): Observable<LandingPageEntry> {
    if (!id && !slug) throw new Error('Either id or slug must be provided');
    return isLandingPageIdentifier(id) ? this.cms.getLandingPageByEntryId(id) : this.cms.getLandingPageBySlug(slug || id);
  }
}
