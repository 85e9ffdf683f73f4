import {
  afterRenderEffect,
  Component,
  computed,
  ElementRef,
  input,
  linkedSignal,
  viewChild,
} from '@angular/core';
import { CurrencyPipe } from '../../components/text/pipes';
import { type Group, totalOf } from './sums';

/** In pixels of the canvas: enough to be sharp on a phone's screen and on paper. */
const RADIUS = 400;
const FULL_CIRCLE = 2 * Math.PI;

/** A ring chart, drawn clockwise from the top. A tap on a slice shows its label and value. */
@Component({
  selector: 'doughnut-chart',
  imports: [CurrencyPipe],
  template: `
    <canvas
      #canvas
      id="chartCanvas"
      role="img"
      aria-label="Gráfico do relatório"
      [width]="size"
      [height]="size"
      (pointerup)="tap($event)"
    ></canvas>
    @if (tapped(); as group) {
      <p role="status">{{ group.label }}: {{ group.value | currencyPipe }}</p>
    }
  `,
  styles: `
    :host {
      display: grid;
      place-items: center;
    }
    canvas,
    p {
      grid-area: 1 / 1;
    }
    canvas {
      width: min(100%, 240px);
    }
    p {
      margin: 0;
      padding: 8px 12px;
      border-radius: var(--radius-s);
      background: var(--ink);
      color: var(--surface);
      font-size: var(--text-s);
      pointer-events: none;
    }
  `,
})
export class Doughnut {
  readonly groups = input.required<readonly Group[]>();

  private readonly canvas = viewChild.required<ElementRef<HTMLCanvasElement>>('canvas');
  protected readonly size = 2 * RADIUS;
  /** `start` and `end` are fractions of the full circle. */
  private readonly slices = computed(() => {
    const total = totalOf(this.groups());
    if (!total) return [];
    let start = 0;
    return this.groups().map(group => {
      const slice = { group, start, end: start + group.value / total };
      start = slice.end;
      return slice;
    });
  });
  /** Reset when the groups change. */
  protected readonly tapped = linkedSignal<unknown, Group | undefined>({
    source: this.groups,
    computation: () => undefined,
  });

  constructor() {
    afterRenderEffect(() => this.draw());
  }

  /** The drawing as a PNG data URL. */
  picture(): string {
    return this.canvas().nativeElement.toDataURL();
  }

  protected tap({ offsetX, offsetY }: PointerEvent) {
    const radius = this.canvas().nativeElement.clientWidth / 2;
    const x = offsetX / radius - 1;
    const y = offsetY / radius - 1;
    const distance = Math.hypot(x, y);
    const isOnRing = distance >= 0.5 && distance <= 1;
    /** Clockwise from the top, as a fraction of the full circle. */
    const position = (Math.atan2(x, -y) / FULL_CIRCLE + 1) % 1;
    this.tapped.set(isOnRing ? this.slices().find(({ end }) => position < end)?.group : undefined);
  }

  private draw() {
    const context = this.canvas().nativeElement.getContext('2d')!;
    context.clearRect(0, 0, this.size, this.size);
    context.lineWidth = RADIUS / 2;
    // The canvas measures angles from the right, a quarter of the circle after the top.
    const angleOf = (position: number) => (position - 0.25) * FULL_CIRCLE;
    for (const { group, start, end } of this.slices()) {
      context.beginPath();
      context.arc(RADIUS, RADIUS, RADIUS * 0.75, angleOf(start), angleOf(end));
      context.strokeStyle = group.color;
      context.stroke();
    }
  }
}
