import { Capacitor, registerPlugin } from '@capacitor/core';

interface PassToWalletPlugin {
  /** Pass files in base64. Fails with a message that holds "100" when the wallet has them all. */
  addMultipleToWallet(passes: { base64: string[] }): Promise<unknown>;
}

const PASS_FILE = 'application/vnd.apple.pkpass';

/** In a browser the phone itself offers a pass file that is opened to the wallet. */
const inBrowser: PassToWalletPlugin = {
  addMultipleToWallet({ base64 }) {
    base64.forEach((file, i) => {
      const link = document.createElement('a');
      link.href = `data:${PASS_FILE};base64,${file}`;
      link.download = `boarding-pass-${i + 1}.pkpass`;
      link.click();
    });
    return Promise.resolve();
  },
};

const PLUGIN = 'CapacitorPassToWallet';

/** The phone's own wallet. */
export const PassToWallet = registerPlugin<PassToWalletPlugin>(PLUGIN, { web: inBrowser });

/** An app that was built without the plugin reaches no wallet. */
export const canPassToWallet = () => Capacitor.isPluginAvailable(PLUGIN);
