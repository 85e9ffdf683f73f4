import { ChosenFile } from './files';

const LONG_SIDE = 1200;
const SHORT_SIDE = 900;

/** A file that was chosen from the phone's gallery. */
export class GalleryFile extends File {}

/**
 * Shrinks a picture from the gallery to the size of a phone's screen, for a quick upload. Other files stay as they
 * are: a photo just taken may be of a receipt, which must remain legible.
 */
export async function shrinkPicture(file: ChosenFile): Promise<ChosenFile> {
  if (!(file instanceof GalleryFile) || !/^image\/(jpeg|png|webp|hei[cf])$/.test(file.type)) return file;
  const picture = await createImageBitmap(file).catch(() => undefined);
  if (!picture) return file;
  const { width, height } = picture;
  const scale = Math.min(LONG_SIDE / Math.max(width, height), SHORT_SIDE / Math.min(width, height));
  if (scale >= 1) return file;
  const small = new OffscreenCanvas(Math.round(width * scale), Math.round(height * scale));
  const pen = small.getContext('2d')!;
  pen.fillStyle = '#fff';
  pen.fillRect(0, 0, small.width, small.height);
  pen.imageSmoothingQuality = 'high';
  pen.drawImage(picture, 0, 0, small.width, small.height);
  picture.close();
  const content = await small.convertToBlob({ type: 'image/jpeg', quality: 0.75 });
  const name = /\.jpe?g$/i.test(file.name) ? file.name : file.name.replace(/\.\w+$/, '') + '.jpg';
  return new File([content], name, { type: content.type });
}
