/*
 * Shows a unit's stored documents, followed by a spinner row for each upload still under way into
 * it. Adding takes three steps: choose a file, ask for its name, and hand both to `uploads`, which
 * outlives a change of unit and reports the stored file to its listeners. That is why there is an
 * output for a removal but none for an addition. Opening and removing go through the row's menu,
 * and the picture opens the file directly.
 */
import { Component, computed, inject, input, output, viewChild } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { documentOutline, downloadOutline, eyeOutline, playOutline } from 'ionicons/icons';
import type { File } from '../../models/file';
import type { Residence } from '../../models/residence';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import type { ChosenFile } from '../../platform/files';
import { ResidenceService } from '../../services/residence.service';
import { FileOpener } from '../files/file-opener';
import { FileSources } from '../files/file-sources';
import { UploadButtonComponent } from '../files/upload-button';
import { uiComponents } from '../page-imports';
import { UnitSection } from '../units/unit-section';
import type { DocumentUploads } from './document-uploads';
import { RecordOptions } from './record-options';

/** The documents of a unit. The row of each shows the name that was typed when it was added. */
@Component({
  selector: 'app-residence-documents-list',
  imports: [IonSpinner, uiComponents, UnitSection, UploadButtonComponent],
  template: `
    <unit-section
      heading="Documentos:"
      kind="documentos"
      [icon]="documentOutline"
      [isEmpty]="!documents().length"
      [writable]="hasWriteAccess()"
      (add)="pickFile()"
    >
      @for (file of documents(); track file._id) {
        @let title = nameOf(file) || 'Não informado';
        <item-row [heading]="title" [tappable]="hasWriteAccess()" (tap)="showOptions(file)">
          <button
            start
            type="button"
            class="bare"
            [attr.aria-label]="'Abrir ' + title"
            (click)="opener.open(file)"
          >
            <person-picture
              [picture]="{ thumbnail: file.getDocumentIcon() }"
              [icon]="documentOutline"
              [size]="48"
            />
          </button>
        </item-row>
      }
      @for (upload of uploads().into(residence()._id); track upload) {
        <item-row [heading]="upload.name"
          ><ion-spinner start name="crescent" aria-label="Enviando"
        /></item-row>
      }
    </unit-section>
    <upload-button [multiple]="false" [displayButton]="false" [btnCallback]="add" />
  `,
  styles: `
    person-picture {
      border-radius: var(--radius-s);
    }
    ion-spinner {
      margin: 10px;
    }
  `,
})
export class ResidenceDocumentsListComponent {
  readonly residence = input.required<Residence>();
  readonly documents = input.required<readonly File[]>();
  /** Uploads each new document, and tells the page when it has been added. */
  readonly uploads = input.required<DocumentUploads>();
  /**
   * The parent has to take the file out of `documents`; the row stays until then.
   */
  readonly removed = output<File>();

  private readonly here = inject(Here);
  private readonly residences = inject(ResidenceService);
  private readonly sources = inject(FileSources);
  private readonly dialogs = inject(Dialogs);
  protected readonly opener = inject(FileOpener);
  private readonly options = new RecordOptions();
  private readonly uploadButton = viewChild.required(UploadButtonComponent);

  protected readonly hasWriteAccess = computed(() => this.residence().isWritableBy(this.here.user()));
  protected readonly documentOutline = documentOutline;
  /**
   * The typed name is stored as the file's first tag. With tags `['Contrato']` and name `scan.pdf`
   * the row says `Contrato`, without tags it says `scan.pdf`.
   */
  protected readonly nameOf = ({ tags, name }: File) => tags[0] || name;

  protected async pickFile() {
    // A photo comes back as the result here. Browsing instead triggers the hidden upload button,
    // which passes its files to `add` through `btnCallback`, so both ways end in the same method.
    const photo = await this.sources.choose({ browse: () => this.uploadButton().callback() });
    if (photo) await this.add([photo]);
  }

  /**
   * An arrow function, because the template passes it to the upload button as a bare callback and
   * it needs `this`. It takes the first file; the button is set to allow just one.
   */
  protected readonly add = async ([chosen]: readonly ChosenFile[]) => {
    // Read before the prompt: if the page moves from unit A to unit B while the name is being
    // typed, the file still goes to A.
    const unitId = this.residence()._id;
    const name = await this.askFileTag();
    // Without a name, nothing is uploaded. Otherwise `send` lists the upload in a shared signal
    // before it starts storing, which makes the spinner row appear at once.
    if (name) await this.uploads().send(unitId, chosen, name);
  };

  protected showOptions(file: File) {
    // Text and icon vary with the kind of file, but the callback is the same for each kind.
    return this.options.offer('documento', {
      first: { ...openOptionOf(file), callback: () => this.opener.open(file) },
      remove: () => this.remove(file),
    });
  }

  private askFileTag() {
    return this.dialogs.prompt({
      title: 'Nome do arquivo',
      message:
        'Digite aqui o que é esse arquivo. Ex: Exame médico para piscina de Fulano, Contrato de locação, etc.',
      placeholder: 'Digite aqui',
      yes: 'Confirmar',
      // Returning undefined accepts the input; a text is the reason for refusing it. An empty name
      // is refused because it would become an empty tag, and the row would fall back to the file's
      // own name.
      check: name => (name ? undefined : 'Preencha o nome do arquivo'),
    });
  }

  private async remove(file: File) {
    // Started by `options.remove`, not here, so the ids of the condo and the unit are those at the
    // time of the call.
    const send = () => this.residences.removeDocument(this.here.condoId, this.residence()._id, file._id);
    const title = `Remover documento ${this.nameOf(file)}`;
    if (await this.options.remove('documento', send, { title, subtitle: undefined })) this.removed.emit(file);
  }
}

/**
 * Whatever is neither image nor video, such as a PDF, is offered as a download.
 */
function openOptionOf(file: File) {
  if (file.is('image')) return { text: 'Visualizar', icon: eyeOutline };
  if (file.is('video')) return { text: 'Assistir', icon: playOutline };
  return { text: 'Baixar', icon: downloadOutline };
}
