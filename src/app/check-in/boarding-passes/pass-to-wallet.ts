import { Capacitor, registerPlugin } from '@capacitor/core';

interface PassToWalletPlugin {
  /** Adds pass files, given in base64. Fails with a message containing "100" when the wallet already has them all. */
  addMultipleToWallet(passes: { base64: string[] }): Promise<unknown>;
}

const PASS_FILE = 'application/vnd.apple.pkpass';

/** In a browser, the phone offers to add a pass file to its wallet when the file is opened. */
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

/** An app built without the plugin can't reach the wallet. */
export const canPassToWallet = () => Capacitor.isPluginAvailable(PLUGIN);
