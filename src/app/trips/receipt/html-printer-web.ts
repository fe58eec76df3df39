import type { HtmlPrinterPlugin, PrintJob } from './html-printer';

/** Gives the browser time to lay out the page before the print dialog opens. */
const LAYOUT_MILLIS = 100;

/** An iPhone draws the sheets only once the traveller has chosen a printer, long after `print` has returned. */
const PRINTING_MILLIS = 60_000;

/** Prints a document from an invisible frame. */
export class HtmlPrinterPluginWeb implements HtmlPrinterPlugin {
  async print({ html, jobName }: PrintJob) {
    const pressed = document.activeElement as HTMLElement | null;
    const url = URL.createObjectURL(new Blob([html], { type: 'text/html' }));
    const frame = document.createElement('iframe');
    frame.style.cssText = 'position:fixed;width:0;height:0;border:0';
    try {
      await new Promise((resolve, reject) => {
        frame.onload = resolve;
        frame.onerror = () => reject(new Error('Failed to load content for printing'));
        frame.src = url;
        document.body.append(frame);
      });
      if (jobName && frame.contentDocument) frame.contentDocument.title = jobName;
      await new Promise((resolve) => setTimeout(resolve, LAYOUT_MILLIS));
      frame.contentWindow!.focus();
      frame.contentWindow!.print();
      return { success: true };
    } finally {
      setTimeout(() => frame.remove(), PRINTING_MILLIS);
      // Nobody can reach the frame from now on, so the focus returns.
      frame.inert = true;
      pressed?.focus({ preventScroll: true });
      URL.revokeObjectURL(url);
    }
  }
}
