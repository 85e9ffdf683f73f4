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

/** In pixels of the canvas: sharp on a phone and on paper. */
const RADIUS = 400;
const TURN = 2 * Math.PI;

/** A ring of slices, clockwise from the top. A tap on one names it. */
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
  /** Where each begins and ends, in parts of a turn. */
  private readonly slices = computed(() => {
    const total = totalOf(this.groups());
    let end = 0;
    return total
      ? this.groups().map(group => ({ group, start: end, end: (end += group.value / total) }))
      : [];
  });
  protected readonly tapped = linkedSignal<unknown, Group | undefined>({
    source: this.groups,
    computation: () => undefined,
  });

  constructor() {
    afterRenderEffect(() => this.draw());
  }

  /** What is drawn, as a PNG data URL. */
  picture(): string {
    return this.canvas().nativeElement.toDataURL();
  }

  protected tap({ offsetX, offsetY }: PointerEvent) {
    const radius = this.canvas().nativeElement.clientWidth / 2;
    const x = offsetX / radius - 1;
    const y = offsetY / radius - 1;
    const isOnRing = Math.hypot(x, y) >= 0.5 && Math.hypot(x, y) <= 1;
    const place = (Math.atan2(x, -y) / TURN + 1) % 1;
    this.tapped.set(isOnRing ? this.slices().find(({ end }) => place < end)?.group : undefined);
  }

  private draw() {
    const pen = this.canvas().nativeElement.getContext('2d')!;
    pen.clearRect(0, 0, this.size, this.size);
    pen.lineWidth = RADIUS / 2;
    for (const { group, start, end } of this.slices()) {
      pen.beginPath();
      pen.arc(RADIUS, RADIUS, RADIUS * 0.75, (start - 0.25) * TURN, (end - 0.25) * TURN);
      pen.strokeStyle = group.color;
      pen.stroke();
    }
  }
}
