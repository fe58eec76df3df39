import { registerPlugin } from '@capacitor/core';

export interface PrintJob {
  /** A complete HTML document. */
  html: string;
  jobName: string;
}

export interface HtmlPrinterPlugin {
  print(job: PrintJob): Promise<{ success: boolean }>;
}

/** The phone's print dialog. */
export const HtmlPrinter = registerPlugin<HtmlPrinterPlugin>('HtmlPrinterPlugin', {
  web: () => import('./html-printer-web').then((file) => new file.HtmlPrinterPluginWeb()),
});
