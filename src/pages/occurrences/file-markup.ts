import type { File } from '../../models/file';
import { escapeMarkup } from '../../util/markup';

/** The HTML that shows a file in a notice: a picture, a player or a link. Other apps find the file's element by its `id`. */
export function fileMarkup(file: File): string {
  const [_id, url, name] = [file._id, file.url, file.name].map(escapeMarkup);
  switch (file.type.split('/')[0]) {
    case 'image':
      return `<a id="${_id}" href="${url}" target="_blank">
        <img src="${url}" width="150px" alt="${name}"></a><br>`;
    case 'video':
      return `
        <video id="${_id}" width="320" height="240" controls>
          <source src="${url}" type="video/mp4">
        </video><br>`;
    case 'audio':
      return `
        <audio id="${_id}" controls="controls">
          <source src="${url}" type="audio/mp3">
          <source src="${url}" type="audio/wav">
        </audio><br>`;
    default:
      return `<a id="${_id}" href="${url}" target="_blank">
        ${name}</a><br>`;
  }
}
