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

interface ZoomLevel {
  readonly elementSize: { x: number; y: number } | null;
  readonly panAreaSize: { x: number; y: number } | null;
}

/** The zoom at which a picture fills the screen, small ones too. */
const whole = ({ elementSize, panAreaSize }: ZoomLevel) =>
  Math.min(panAreaSize!.x / elementSize!.x, panAreaSize!.y / elementSize!.y);

const LOOK: PhotoSwipeOptions = {
  bgOpacity: 1,
  showHideAnimationType: 'none',
  initialZoomLevel: whole,
  secondaryZoomLevel: zoom => whole(zoom) * 2.5,
  maxZoomLevel: zoom => whole(zoom) * 8,
  closeTitle: 'Fechar',
  zoomTitle: 'Ampliar',
  arrowPrevTitle: 'Imagem anterior',
  arrowNextTitle: 'Próxima imagem',
  errorMsg: 'Não foi possível carregar a imagem.',
};

/** Pictures full screen: two fingers zoom, a swipe to the side turns, one up or down closes. */
@Component({
  selector: 'photo-viewer-page',
  template: '',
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
      slide.width = content.width = content.element.naturalWidth;
      slide.height = content.height = content.element.naturalHeight;
      slide.resize();
    });
    return viewer;
  }
}
