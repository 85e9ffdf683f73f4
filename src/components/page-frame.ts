import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { BackButton } from './back-button';
import { CloseButton } from './close-button';
import { IconButton } from './icon-button';

/** What every page is made of, for its `imports`. */
export const pageFrame = [
  IonHeader,
  IonToolbar,
  IonTitle,
  IonButtons,
  IonButton,
  BackButton,
  CloseButton,
  IconButton,
  IonIcon,
  IonContent,
] as const;
