import { Component, computed, inject, input, signal } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { plainPage } from '../../components/page-imports';
import { PICTURE_SIZE } from './article';
import { Tutorial } from './tutorial';

/** One question of the manual, with its answer. */
@Component({
  selector: 'faq-details-page',
  templateUrl: './article.page.html',
  styleUrl: './article.page.css',
  imports: [plainPage, IonSpinner],
})
export class FaqDetailsPage {
  readonly tutorial = input.required<Tutorial>();

  private readonly sanitizer = inject(DomSanitizer);

  protected readonly hasLoadedImg = signal(false);
  protected readonly hasLoadedGif = signal(false);
  protected readonly size = PICTURE_SIZE;
  /** The videos' addresses by the index of their item. They can be trusted because they come with the app, not from a user. */
  protected readonly videos = computed(() =>
    this.tutorial().content.map(
      item => item.isVideo() && this.sanitizer.bypassSecurityTrustResourceUrl(item.url),
    ),
  );
}
