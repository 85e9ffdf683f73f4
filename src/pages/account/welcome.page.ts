/*
 * Shows the introduction as a row of slides that scrolls sideways, and leaves it for the log-in
 * page. Scroll position and `slideIndex` are kept in step from both sides: `slideTo` scrolls and
 * sets the index, while `onSlideChanged` derives the index from where scrolling has come to rest.
 * Each way out goes through `skip`, which stores that the first access is over before it replaces
 * the root page.
 */
import { Component, computed, ElementRef, inject, signal, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import {
  calendarOutline,
  checkboxOutline,
  checkmark,
  clipboardOutline,
  cubeOutline,
  megaphoneOutline,
  personAddOutline,
} from 'ionicons/icons';
import { CustomLabelPipe } from '../../components/text/pipes';
import { PageNavigator } from '../../navigation/page-navigator';
import { BUILD_SETTINGS } from '../../services/build-settings';
import { SessionService } from '../../services/session.service';
import { BrandLogo } from './brand-logo';

/** Slides that introduce the app. They are shown once on each device. */
@Component({
  selector: 'welcome-page',
  templateUrl: './welcome.page.html',
  styleUrl: './welcome.page.css',
  imports: [BrandLogo, IonButton, IonContent, IonIcon],
  providers: [CustomLabelPipe],
})
export class WelcomePage {
  private readonly session = inject(SessionService);
  private readonly pages = inject(PageNavigator);
  private readonly brand = inject(BUILD_SETTINGS).title;
  private readonly owner = inject(CustomLabelPipe).transform('owner');

  /**
   * Must stay below `brand` and `owner`: fields are initialized in order, and the texts are built
   * from both, once.
   */
  protected readonly slides = [
    {
      title: `Seja bem vindo a ${this.brand}`,
      text: 'Seu condomínio em suas mãos!',
    },
    {
      title: 'Comunicação 24 horas',
      icon: megaphoneOutline,
      text: `Comunique-se com o ${this.owner} ou a portaria a qualquer hora e de qualquer lugar.`,
    },
    {
      title: 'Ocorrências',
      icon: clipboardOutline,
      text: 'Crie e visualize ocorrências, saiba tudo que acontece em seu condomínio.',
    },
    {
      title: 'Encomendas',
      icon: cubeOutline,
      text: 'Seja notificado em qualquer lugar quando suas encomendas chegarem.',
    },
    {
      title: 'Reservas',
      icon: calendarOutline,
      text: 'Reserve seu espaço com apenas alguns cliques.',
    },
    {
      title: 'Enquetes',
      icon: checkboxOutline,
      text: 'Participe de enquetes e veja a opinião de todos sobre um assunto.',
    },
  ];
  protected readonly icons = { personAddOutline, checkmark };
  /** The visible slide. One more follows those of `slides`: the choice between sign-up and log-in. */
  protected readonly slideIndex = signal(0);
  /**
   * The six slides have the indexes 0 to 5, so index 6, equal to the length, is the extra one
   * after them.
   */
  protected readonly isLast = computed(() => this.slideIndex() === this.slides.length);
  private readonly slider = viewChild.required<ElementRef<HTMLElement>>('slider');

  protected onSlideChanged() {
    const { scrollLeft, clientWidth } = this.slider().nativeElement;
    const index = Math.round(scrollLeft / clientWidth);
    // Positions on the way are ignored, or a smooth scroll would set the index back while it runs.
    // At a width of 400, a position of 620 rounds to index 2 but is 180 away from it, so nothing
    // changes. A position of 800 counts. The tolerance is there because positions can be
    // fractional.
    const hasStopped = Math.abs(scrollLeft - index * clientWidth) < 1;
    if (hasStopped) this.slideIndex.set(index);
  }

  protected next() {
    this.slideTo(this.slideIndex() + 1);
  }

  protected slideToLast() {
    this.slideTo(this.slides.length);
  }

  protected skip(signup = false) {
    this.session.saveLocalNotFirstAccess(true);
    void this.pages.setRoot('LoginPage', signup ? { signup } : undefined);
  }

  protected goToSignup() {
    this.skip(true);
  }

  private slideTo(index: number) {
    const slider = this.slider().nativeElement;
    slider.scrollTo({ left: index * slider.clientWidth, behavior: 'smooth' });
    // Set at once, not when the scrolling ends, so two quick calls of `next` from slide 0 lead to
    // slide 2.
    this.slideIndex.set(index);
  }
}
