import pdfMake from 'pdfmake/build/pdfmake';
import fonts from 'pdfmake/build/vfs_fonts';
import { layOut } from './layout';
import type { Report } from './report';

pdfMake.addVirtualFileSystem(fonts);

// Answers with the PDF, or with why there is none: a rejected promise would reach nobody.
addEventListener('message', async ({ data }: MessageEvent<Report>) => {
  try {
    postMessage(await pdfMake.createPdf(layOut(data)).getBlob());
  } catch (error) {
    postMessage(String(error));
  }
});
