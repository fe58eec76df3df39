import { Capacitor, registerPlugin } from '@capacitor/core';

export interface PrintJob {
  /** A complete HTML document. */
  html: string;
  jobName: string;
}

export interface HtmlPrinterPlugin {
  print(job: PrintJob): Promise<{ success: boolean }>;
}

const PLUGIN = 'HtmlPrinterPlugin';

/** The phone's print dialog. */
export const HtmlPrinter = registerPlugin<HtmlPrinterPlugin>(PLUGIN, {
  web: () => import('./html-printer-web').then((file) => new file.HtmlPrinterPluginWeb()),
});

/** An app that was built without the plugin can't print. */
export const canPrint = () => Capacitor.isPluginAvailable(PLUGIN);
