/*
 * Decides how one folder or file looks and hands the result to `person-picture`. `look` derives
 * icon, tone, colour and thumbnail together from `element`, so the template never mixes values of
 * two elements. The host has `display: contents`, so the inner picture itself takes part in the
 * parent's layout.
 */
import { Component, computed, input } from '@angular/core';
import { folder } from 'ionicons/icons';
import { PersonPicture } from '../../components/people/person-picture';
import { FileExplorerElement, getFileTypeInfo } from './elements';
import { Folder } from './folder';

/** A folder icon in the folder's colour, the thumbnail of a picture or video, or the icon of the file's type. */
@Component({
  selector: 'document-picture',
  imports: [PersonPicture],
  template: `
    @let shown = look();
    <person-picture
      [size]="size()"
      [icon]="shown.icon"
      [picture]="{ thumbnail: shown.thumbnail }"
      [attr.data-tone]="shown.tone"
      [style.color]="shown.color"
    />
  `,
  styles: `
    :host {
      display: contents;
    }
    :host person-picture {
      border-radius: var(--radius-s);
      background: var(--tone-soft);
      color: var(--tone);
    }
    :host ::ng-deep img {
      object-fit: var(--fit, cover) !important;
    }
  `,
})
export class DocumentPicture {
  readonly element = input.required<FileExplorerElement>();
  /** In pixels. */
  readonly size = input(40);

  protected readonly look = computed<{ icon: string; tone: string; color?: string; thumbnail?: string }>(
    () => {
      const element = this.element();
      if (element instanceof Folder) {
        // `color` is an empty string when the folder has none, so `||` is needed: `??` would let
        // the empty string through.
        return { icon: folder, tone: 'neutral', color: element.color || 'var(--brand-dark)' };
      }
      const { icon, tone, fileType } = getFileTypeInfo(element);
      // Other kinds get an empty thumbnail even if the file has one, so a PDF is shown by its
      // icon.
      return { icon, tone, thumbnail: fileType === 'IMAGE' || fileType === 'VIDEO' ? element.thumbnail : '' };
    },
  );
}
