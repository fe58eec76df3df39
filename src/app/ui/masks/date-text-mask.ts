import type { MaskitoOptions, MaskitoPostprocessor, MaskitoPreprocessor } from '@maskito/core';
import { maskitoDateOptionsGenerator, maskitoWithPlaceholder } from '@maskito/kit';

const { plugins, removePlaceholder, ...placeholder } = maskitoWithPlaceholder('--/--/----', true);
const date = maskitoDateOptionsGenerator({ mode: 'mm/dd/yyyy', separator: '/' });

/** Formats a complete date that was autofilled or pasted. The year may come first, and leading zeros may be missing. */
function inOrder(text: string) {
  const [, yearFirst, month, day, yearLast] = /^(?:(\d{4})\D)?(\d{1,2})\D(\d{1,2})(?:\D(\d{4}))?$/.exec(text.trim()) ?? [];
  if (!month || !day || !yearFirst === !yearLast) return text;
  return `${month.padStart(2, '0')}/${day.padStart(2, '0')}/${yearFirst ?? yearLast}`;
}

/** People also type "1-15-1990" and "1.15.1990". Without its separator, a month of one digit would take the first digit of the day. */
const readSeparator = (typed: string) => (/^[-. ]$/.test(typed) ? '/' : typed);

const readWhole: MaskitoPreprocessor = ({ elementState, data }) => ({
  elementState: { ...elementState, value: inOrder(elementState.value) },
  data: inOrder(readSeparator(data)),
});

/** Somebody who selects the day and types "2/" means the 2nd, but the mask has already filled it up to "20". */
const endPart: MaskitoPreprocessor = ({ elementState, data }) => {
  const { value, selection } = elementState;
  const [caret, end] = selection;
  if (data !== '/' || caret !== end || ![1, 4].includes(caret) || value[caret] !== '0') return { elementState, data };
  return { elementState: { value, selection: [caret - 1, caret + 1] }, data: `0${value[caret - 1]}` };
};

const isWhole = (text: string) => /^\d{2}\/\d{2}\/\d{4}$/.test(text);

/** Maskito would turn February 30 into March 2. The date is kept instead, so that the form can report that it doesn't exist. */
const keepWhole =
  (postprocess: MaskitoPostprocessor): MaskitoPostprocessor =>
  (state, initialState) =>
    isWhole(state.value) ? state : postprocess(state, initialState);

/** Formats a typed date as MM/DD/YYYY. While the field has the focus, missing digits are shown as "-". */
export const dateTextMask: MaskitoOptions = {
  ...date,
  plugins: plugins.concat(date.plugins ?? []),
  preprocessors: [readWhole, endPart, ...placeholder.preprocessors, ...date.preprocessors],
  postprocessors: [...date.postprocessors.map(keepWhole), ...placeholder.postprocessors],
};
