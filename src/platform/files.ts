/** A file that was chosen on this device. */
export type ChosenFile = File;

/** A photo that the camera has just taken. */
export class CameraPhoto extends File {}

interface Wanted {
  /** The types of files, as in the HTML attribute `accept`; any by default. */
  readonly accept?: string;
  /** Opens the camera instead of the files. */
  readonly capture?: boolean;
  readonly multiple?: boolean;
}

/** Opens the file chooser; an empty array if cancelled. */
export function chooseFiles({ accept = '', capture = false, multiple = false }: Wanted = {}) {
  // A new input each time, so that the same file can be chosen again.
  const field = Object.assign(document.createElement('input'), {
    type: 'file',
    accept,
    multiple,
    hidden: true,
  });
  if (capture) field.setAttribute('capture', 'environment');
  return new Promise<ChosenFile[]>(resolve => {
    const finish = () => {
      field.remove();
      resolve([...(field.files ?? [])]);
    };
    field.addEventListener('change', finish);
    field.addEventListener('cancel', finish);
    document.body.append(field);
    field.click();
  });
}

/** Converts a file to a `data:` URL. */
export function blobToDataUrl(content: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(reader.result as string);
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(content);
  });
}
