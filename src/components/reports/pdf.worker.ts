import pdfMake from 'pdfmake/build/pdfmake';
import fonts from 'pdfmake/build/vfs_fonts';
import { layOut } from './layout';
import type { Report } from './report';

pdfMake.addVirtualFileSystem(fonts);

// Replies with the PDF as a Blob, or with the error as a string: the page doesn't hear of a rejected promise in a
// worker.
addEventListener('message', async ({ data }: MessageEvent<Report>) => {
  try {
    postMessage(await pdfMake.createPdf(layOut(data)).getBlob());
  } catch (error) {
    postMessage(String(error));
  }
});
