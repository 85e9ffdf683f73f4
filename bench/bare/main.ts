// A minimal log-in page made with the app's frameworks. The benchmark compares the app with it.
import { Component } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { IonApp } from '@ionic/angular/ion-app';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonInput } from '@ionic/angular/ion-input';
import { IonNav } from '@ionic/angular/ion-nav';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { provideIonicAngular } from '@ionic/angular/provide';

/**
 * Its title differs from the first page's, so a search of the headings for "Next" finds nothing
 * until this page has been pushed.
 */
@Component({
  selector: 'next-page',
  imports: [IonHeader, IonToolbar, IonTitle, IonContent],
  template: `
    <ion-header
      ><ion-toolbar><ion-title>Next</ion-title></ion-toolbar></ion-header
    >
    <ion-content><p>Next page</p></ion-content>
  `,
})
class NextPage {}

/**
 * Its button is also called "Next", but a button is no heading, so it isn't mistaken for the next
 * page's title.
 */
@Component({
  selector: 'first-page',
  imports: [IonHeader, IonToolbar, IonTitle, IonContent, IonInput, IonButton],
  template: `
    <ion-header
      ><ion-toolbar><ion-title>First</ion-title></ion-toolbar></ion-header
    >
    <ion-content>
      <ion-input aria-label="E-mail" />
      <ion-input aria-label="Password" type="password" />
      <ion-button expand="block" (click)="open($event)">Next</ion-button>
    </ion-content>
  `,
})
class FirstPage {
  protected open(event: Event) {
    // Finds the navigator by walking up from the tapped element, so the page needs no reference to
    // it. The button must stand inside an `ion-nav`: otherwise `closest` returns null and the call
    // throws. `void` drops the promise of the transition, for which nothing here waits.
    void (event.target as Element).closest('ion-nav')!.push(NextPage);
  }
}

@Component({
  selector: 'app-root',
  imports: [IonApp, IonNav],
  template: '<ion-app><ion-nav [root]="first" /></ion-app>',
})
class Root {
  /**
   * The class itself, not an instance: `ion-nav` creates the page from it. It is a field because a
   * template reads only the component's members, not the names of the module.
   */
  protected readonly first = FirstPage;
}

void bootstrapApplication(Root, { providers: [provideIonicAngular({ useSetInputAPI: true })] });
