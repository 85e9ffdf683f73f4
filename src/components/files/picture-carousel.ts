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

/** A record's pictures, swiped round and round, with a dot for each; a stand-in where there is none. */
@Component({
  selector: 'picture-carousel',
  template: `
    <div #track class="track" tabindex="0" (scroll)="follow()">
      @for (slide of slides(); track $index) {
        <div class="slide" [attr.aria-hidden]="slide.isCopy || null">
          <img loading="lazy" [src]="slide.address" alt="" (error)="miss($event)" />
          @if (viewer()) {
            <button
              type="button"
              [tabIndex]="slide.isCopy ? -1 : 0"
              [attr.aria-label]="'Ver foto ' + (slide.place + 1) + ' de ' + addresses().length"
              (click)="show(slide.place)"
            ></button>
          }
        </div>
      }
    </div>
    @if (addresses().length > 1) {
      <div class="dots" aria-hidden="true">
        @for (address of addresses(); track $index) {
          <span [class.shown]="$index === place()"></span>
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
  /** The previews will do. */
  readonly small = input(false);

  private readonly pages = inject(PageNavigator);
  private readonly track = viewChild.required<ElementRef<HTMLElement>>('track');

  protected readonly addresses = computed(() => {
    const addresses = this.pictures().map(({ url, thumbnail }) => (this.small() && thumbnail) || url);
    return addresses.some(Boolean) ? addresses.filter(Boolean) : [NO_PICTURE];
  });
  protected readonly place = linkedSignal({ source: this.addresses, computation: () => 0 });
  /** A copy of the last stands before the first, and one of the first after the last: that makes the round. */
  protected readonly slides = computed(() => {
    const own = this.addresses().map((address, place) => ({ address, place, isCopy: false }));
    return own.length > 1 ? [{ ...own.at(-1)!, isCopy: true }, ...own, { ...own[0], isCopy: true }] : own;
  });

  constructor() {
    afterRenderEffect(() => this.slides() && untracked(() => this.align()));
    // A page on its way in, or a card far from the screen, has no width yet.
    const sizes = new ResizeObserver(() => this.align());
    afterNextRender(() => sizes.observe(this.track().nativeElement));
    inject(DestroyRef).onDestroy(() => sizes.disconnect());
  }

  protected follow() {
    const { scrollLeft, clientWidth } = this.track().nativeElement;
    const slide = this.slides()[Math.round(scrollLeft / clientWidth)];
    if (!slide) return;
    this.place.set(slide.place);
    const hasArrived = (scrollLeft + 2) % clientWidth < 4;
    if (slide.isCopy && hasArrived) this.align();
  }

  protected show(start: number) {
    void this.pages.openModal('PhotoViewerPage', { photos: this.addresses(), start });
  }

  protected miss({ target }: Event) {
    const picture = target as HTMLImageElement;
    if (!picture.src.endsWith(NO_PICTURE)) picture.src = NO_PICTURE;
  }

  private align() {
    const track = this.track().nativeElement;
    track.scrollLeft = (this.place() + 1) * track.clientWidth;
  }
}
