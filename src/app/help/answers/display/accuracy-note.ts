/**
 * A single wording shared by the feedback row and the follow-up box.
 */
export const ACCURACY_NOTE =
  'AI-generated responses may contain inaccuracies. Please verify the information using the Tavro support articles.';
