import type { MaskitoOptions } from '@maskito/core';
import { maskitoDateOptionsGenerator, maskitoWithPlaceholder } from '@maskito/kit';

const { plugins, removePlaceholder, ...placeholder } = maskitoWithPlaceholder('--/--/----', true);
const date = maskitoDateOptionsGenerator({ mode: 'mm/dd/yyyy', separator: '/' });

/** A typed date as MM/DD/YYYY; while the field has the focus, what is still missing shows as "-". */
export const dateTextMask: MaskitoOptions = {
  ...date,
  plugins: plugins.concat(date.plugins ?? []),
  preprocessors: [...placeholder.preprocessors, ...date.preprocessors],
  postprocessors: [...date.postprocessors, ...placeholder.postprocessors],
};
