import {
  afterNextRender,
  afterRenderEffect,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  input,
  linkedSignal,
  untracked,
  viewChild,
} from '@angular/core';
import { File } from '../../models/file';
import { PageNavigator } from '../../navigation/page-navigator';

const NO_PICTURE = 'assets/img/no-image.png';

/** Pictures to swipe through in an endless loop, with a dot for each. Without pictures it shows a placeholder. */
@Component({
  selector: 'picture-carousel',
  template: `
    <div #track class="track" tabindex="0" (scroll)="onScroll()">
      @for (slide of slides(); track $index) {
        <div class="slide" [attr.aria-hidden]="slide.isCopy || null">
          <img loading="lazy" [src]="slide.url" alt="" (error)="showPlaceholder($event)" />
          @if (viewer()) {
            <button
              type="button"
              [tabIndex]="slide.isCopy ? -1 : 0"
              [attr.aria-label]="'Ver foto ' + (slide.index + 1) + ' de ' + urls().length"
              (click)="openViewer(slide.index)"
            ></button>
          }
        </div>
      }
    </div>
    @if (urls().length > 1) {
      <div class="dots" aria-hidden="true">
        @for (url of urls(); track $index) {
          <span [class.current]="$index === index()"></span>
        }
      </div>
    }
  `,
  styleUrl: './picture-carousel.css',
})
export class PictureCarousel {
  readonly pictures = input.required<readonly File[]>();
  /** A tap shows the picture full screen. */
  readonly viewer = input(false);
  /** Shows the thumbnails instead of the full pictures. */
  readonly small = input(false);

  private readonly pages = inject(PageNavigator);
  private readonly track = viewChild.required<ElementRef<HTMLElement>>('track');

  protected readonly urls = computed(() => {
    const urls = this.pictures().map(({ url, thumbnail }) => (this.small() && thumbnail) || url);
    return urls.some(Boolean) ? urls.filter(Boolean) : [NO_PICTURE];
  });
  /** Of the picture that is visible. */
  protected readonly index = linkedSignal({ source: this.urls, computation: () => 0 });
  /**
   * The pictures, with a copy of the last one before them and a copy of the first one after them. When the user has
   * swiped to a copy, the carousel jumps to its original, which makes the loop endless.
   */
  protected readonly slides = computed(() => {
    const slides = this.urls().map((url, index) => ({ url, index, isCopy: false }));
    if (slides.length < 2) return slides;
    return [{ ...slides.at(-1)!, isCopy: true }, ...slides, { ...slides[0], isCopy: true }];
  });

  constructor() {
    afterRenderEffect(() => this.slides() && untracked(() => this.scrollToIndex()));
    // While its page is still opening, or its card is far from the screen, the carousel has no width.
    const resizes = new ResizeObserver(() => this.scrollToIndex());
    afterNextRender(() => resizes.observe(this.track().nativeElement));
    inject(DestroyRef).onDestroy(() => resizes.disconnect());
  }

  protected onScroll() {
    const { scrollLeft, clientWidth } = this.track().nativeElement;
    const slide = this.slides()[Math.round(scrollLeft / clientWidth)];
    if (!slide) return;
    this.index.set(slide.index);
    const hasStopped = (scrollLeft + 2) % clientWidth < 4;
    if (slide.isCopy && hasStopped) this.scrollToIndex();
  }

  protected openViewer(start: number) {
    void this.pages.openModal('PhotoViewerPage', { photos: this.urls(), start });
  }

  protected showPlaceholder({ target }: Event) {
    const picture = target as HTMLImageElement;
    if (!picture.src.endsWith(NO_PICTURE)) picture.src = NO_PICTURE;
  }

  /** The copy before the first picture shifts all positions by one. */
  private scrollToIndex() {
    const track = this.track().nativeElement;
    track.scrollLeft = (this.index() + 1) * track.clientWidth;
  }
}
