import {
  afterNextRender,
  Component,
  DestroyRef,
  ElementRef,
  inject,
  input,
  ViewEncapsulation,
} from '@angular/core';
import PhotoSwipe, { type PhotoSwipeOptions } from 'photoswipe';
import { thisPage } from '../../navigation/this-page';

const LOOK: PhotoSwipeOptions = {
  bgOpacity: 1,
  showHideAnimationType: 'none',
  secondaryZoomLevel: ({ fit }) => fit * 2.5,
  maxZoomLevel: ({ fit }) => fit * 8,
  closeTitle: 'Fechar',
  zoomTitle: 'Ampliar',
  arrowPrevTitle: 'Imagem anterior',
  arrowNextTitle: 'Próxima imagem',
  errorMsg: 'Não foi possível carregar a imagem.',
};

/** Pictures full screen: two fingers zoom, a swipe to the side turns, one up or down closes. */
@Component({
  selector: 'photo-viewer-page',
  template: '<h1 class="unseen">Imagens</h1>',
  styleUrl: './photo-viewer.page.css',
  encapsulation: ViewEncapsulation.None,
})
export class PhotoViewerPage {
  /** Their addresses. */
  readonly photos = input<readonly string[]>([]);
  /** The place in the list of the one shown first. */
  readonly start = input(0);

  readonly page = thisPage();
  private readonly element: HTMLElement = inject(ElementRef).nativeElement;

  constructor() {
    const destroyed = inject(DestroyRef);
    afterNextRender(() => {
      const viewer = this.viewer();
      const close = () => void this.page.close();
      viewer.on('destroy', close);
      viewer.init();
      // The modal around it is the dialog.
      viewer.element?.removeAttribute('role');
      destroyed.onDestroy(() => {
        viewer.off('destroy', close);
        viewer.destroy();
      });
    });
  }

  private viewer() {
    const viewer = new PhotoSwipe({
      ...LOOK,
      appendToEl: this.element,
      index: this.start(),
      // The real sizes are known once the pictures are here.
      dataSource: this.photos().map((src, place) => ({
        src,
        alt: `Imagem ${place + 1}`,
        width: innerWidth,
        height: innerHeight,
      })),
    });
    viewer.on('loadComplete', ({ content, slide, isError }) => {
      if (isError || !(content.element instanceof HTMLImageElement)) return;
      const { naturalWidth, naturalHeight } = content.element;
      // Small ones count as large as the screen, which they fill.
      const scale = Math.max(1, Math.min(innerWidth / naturalWidth, innerHeight / naturalHeight));
      slide.width = content.width = naturalWidth * scale;
      slide.height = content.height = naturalHeight * scale;
      slide.resize();
    });
    return viewer;
  }
}
