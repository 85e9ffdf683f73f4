/** A file as the person chose it on this device. */
export type ChosenFile = File;

/** One that the camera has just taken. */
export class CameraPhoto extends File {}

interface Wanted {
  /** Kinds of files, as the attribute `accept` names them; any kind unless told. */
  readonly accept?: string;
  /** Takes a new picture or video instead of an old one. */
  readonly capture?: boolean;
  readonly multiple?: boolean;
}

/** Lets the person choose files; an empty list when they think better of it. */
export function chooseFiles({ accept = '', capture = false, multiple = false }: Wanted = {}) {
  // A new field each time: the same file can be chosen again.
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

/** The bytes as an address that holds them: "data:application/pdf;base64,…". */
export function blobToDataUrl(content: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(reader.result as string);
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(content);
  });
}
