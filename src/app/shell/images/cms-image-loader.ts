import type { ImageLoader, ImageLoaderConfig } from '@angular/common';
import { IMAGE_LOADER } from '@angular/common';
import { CmsConfig } from '../../core/config/config-tokens';
import type { CmsSettings } from '../../core/config/environment';

/** Requests pictures from the content service in the width at which they are shown. Leaves other pictures unchanged. */
export const cmsImageLoader =
  ({ imageHost }: Pick<CmsSettings, 'imageHost'>): ImageLoader =>
  ({ src, width }: ImageLoaderConfig) =>
    width && src.includes(imageHost) ? `${src}?w=${width}` : src;

/** Uses the loader for every optimised picture of the app. */
export const provideImages = () => ({ provide: IMAGE_LOADER, useFactory: cmsImageLoader, deps: [CmsConfig] });
