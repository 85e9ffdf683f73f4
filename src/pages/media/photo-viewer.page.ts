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

const OPTIONS: PhotoSwipeOptions = {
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

/** Shows pictures full screen. A swipe to the side shows the next one, a swipe up or down closes the page. */
@Component({
  selector: 'photo-viewer-page',
  template: '<h1 class="visually-hidden">Imagens</h1>',
  styleUrl: './photo-viewer.page.css',
  encapsulation: ViewEncapsulation.None,
})
export class PhotoViewerPage {
  /** The addresses of the pictures. */
  readonly photos = input<readonly string[]>([]);
  /** The index of the picture that is shown first. */
  readonly start = input(0);

  readonly page = thisPage();
  private readonly element: HTMLElement = inject(ElementRef).nativeElement;

  constructor() {
    const destroyed = inject(DestroyRef);
    afterNextRender(() => {
      const viewer = this.createViewer();
      const close = () => void this.page.close();
      viewer.on('destroy', close);
      viewer.init();
      // The modal around it has the role of the dialog already.
      viewer.element?.removeAttribute('role');
      destroyed.onDestroy(() => {
        viewer.off('destroy', close);
        viewer.destroy();
      });
    });
  }

  private createViewer() {
    const viewer = new PhotoSwipe({
      ...OPTIONS,
      appendToEl: this.element,
      index: this.start(),
      // These sizes are replaced by the real ones once a picture has loaded.
      dataSource: this.photos().map((src, index) => ({
        src,
        alt: `Imagem ${index + 1}`,
        width: innerWidth,
        height: innerHeight,
      })),
    });
    viewer.on('loadComplete', ({ content, slide, isError }) => {
      if (isError || !(content.element instanceof HTMLImageElement)) return;
      const { naturalWidth, naturalHeight } = content.element;
      // A picture that is smaller than the screen is enlarged until it fills it.
      const scale = Math.max(1, Math.min(innerWidth / naturalWidth, innerHeight / naturalHeight));
      slide.width = content.width = naturalWidth * scale;
      slide.height = content.height = naturalHeight * scale;
      slide.resize();
    });
    return viewer;
  }
}
