import type { ImageLoader, ImageLoaderConfig } from '@angular/common';
import { IMAGE_LOADER } from '@angular/common';
import { CmsConfig } from '../../core/config/config-tokens';
import type { CmsSettings } from '../../core/config/environment';

/** Asks the content service for a picture as wide as it is shown. Any other picture is taken as it is. */
export const cmsImageLoader =
  ({ imageHost }: Pick<CmsSettings, 'imageHost'>): ImageLoader =>
  ({ src, width }: ImageLoaderConfig) =>
    width && src.includes(imageHost) ? `${src}?w=${width}` : src;

/** Every optimised picture of the app passes it. */
export const provideImages = () => ({ provide: IMAGE_LOADER, useFactory: cmsImageLoader, deps: [CmsConfig] });
