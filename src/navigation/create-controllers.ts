import { createEnvironmentInjector, EnvironmentInjector } from '@angular/core';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { AlertController } from '@ionic/angular/alert-controller';
import { LoadingController } from '@ionic/angular/loading-controller';
import { ModalController } from '@ionic/angular/modal-controller';
import { PopoverController } from '@ionic/angular/popover-controller';
import { ToastController } from '@ionic/angular/toast-controller';
import { alertCircle, checkmarkCircle } from 'ionicons/icons';
import { labelOverlays } from './overlay-labels';
import { PopoverMenuComponent } from './popover-menu';

export type Controllers = ReturnType<typeof createControllers>;

export function createControllers(parent: EnvironmentInjector) {
  labelOverlays();
  const injector = createEnvironmentInjector([ModalController, PopoverController], parent);
  return {
    alerts: injector.get(AlertController),
    toasts: injector.get(ToastController),
    sheets: injector.get(ActionSheetController),
    loadings: injector.get(LoadingController),
    modals: injector.get(ModalController),
    popovers: injector.get(PopoverController),
    PopoverMenuComponent,
    toastIcons: { success: checkmarkCircle, danger: alertCircle },
  };
}
