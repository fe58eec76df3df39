import { Preferences } from '@capacitor/preferences';
import { placeOf } from '../../platform/storage/storage-keys';
import { isGoneWithTab } from '../../platform/storage/storage-service';

/** Names and birthdays of a member's companions. */
const ADJUST_SELECTED_COMPANIONS = 'adjustSelectedCompanions';

/**
 * Removes private data that earlier versions have left on the device and that nothing reads any more. This includes companions and a promo
 * code, which now end with the session, and in a browser trips and boarding passes, which are now kept in the tab.
 */
export async function removeOldTraces() {
  const { keys } = await Preferences.keys();
  const old = keys.filter((key) => key === ADJUST_SELECTED_COMPANIONS || placeOf(key) === 'session' || isGoneWithTab(key));
  await Promise.all(old.map((key) => Preferences.remove({ key })));
}
