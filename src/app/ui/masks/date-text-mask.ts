import type { MaskitoOptions, MaskitoPostprocessor, MaskitoPreprocessor } from '@maskito/core';
import { maskitoDateOptionsGenerator, maskitoWithPlaceholder } from '@maskito/kit';

const { plugins, removePlaceholder, ...placeholder } = maskitoWithPlaceholder('--/--/----', true);
const date = maskitoDateOptionsGenerator({ mode: 'mm/dd/yyyy', separator: '/' });

/** A date that comes whole, filled in by the browser or pasted: the year may stand first, and the zeros may be missing. */
function inOrder(text: string) {
  const [, yearFirst, month, day, yearLast] = /^(?:(\d{4})\D)?(\d{1,2})\D(\d{1,2})(?:\D(\d{4}))?$/.exec(text) ?? [];
  if (!month || !day || !yearFirst === !yearLast) return text;
  return `${month.padStart(2, '0')}/${day.padStart(2, '0')}/${yearFirst ?? yearLast}`;
}
const readWhole: MaskitoPreprocessor = ({ elementState, data }) => ({
  elementState: { ...elementState, value: inOrder(elementState.value) },
  data: inOrder(data),
});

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
  preprocessors: [readWhole, ...placeholder.preprocessors, ...date.preprocessors],
  postprocessors: [...date.postprocessors.map(keepWhole), ...placeholder.postprocessors],
};
