import type { MaskitoOptions, MaskitoPostprocessor } from '@maskito/core';
import { maskitoDateOptionsGenerator, maskitoWithPlaceholder } from '@maskito/kit';

const { plugins, removePlaceholder, ...placeholder } = maskitoWithPlaceholder('--/--/----', true);
const date = maskitoDateOptionsGenerator({ mode: 'mm/dd/yyyy', separator: '/' });

const isWhole = (text: string) => /^\d{2}\/\d{2}\/\d{4}$/.test(text);

/** The kit makes March 2 of February 30. A day that doesn't exist is the form's to tell of. */
const keepWhole =
  (postprocess: MaskitoPostprocessor): MaskitoPostprocessor =>
  (state, initialState) =>
    isWhole(state.value) ? state : postprocess(state, initialState);

/** A typed date as MM/DD/YYYY; while the field has the focus, what is still missing shows as "-". */
export const dateTextMask: MaskitoOptions = {
  ...date,
  plugins: plugins.concat(date.plugins ?? []),
  preprocessors: [...placeholder.preprocessors, ...date.preprocessors],
  postprocessors: [...date.postprocessors.map(keepWhole), ...placeholder.postprocessors],
};
