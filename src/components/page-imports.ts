/*
 * Bundles the shared components and pipes into constant arrays, so that a component can take a
 * whole set into its `imports` with one name. Two flat arrays, `uiComponents` and `formFields`,
 * are the base; the arrays at the end each put a frame in front of one or both of them. The
 * results are nested arrays, which Angular flattens when it reads `imports`, as in `imports:
 * [listPage]` of the occurrence list. A template that uses a tag or pipe from outside its
 * component's sets does not compile, so moving an entry from one array to another affects all
 * components that rely on it.
 */
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { FilePickerComponent } from './files/file-picker';
import { FileStrip } from './files/file-strip';
import { PicturePicker } from './files/picture-picker';
import { CheckField } from './forms/check-field';
import { CheckboxesField } from './forms/checkboxes-field';
import { ClearButton } from './forms/clear-button';
import { DateField } from './forms/date-field';
import { EditableList } from './forms/editable-list';
import { EntryBox } from './forms/entry-box';
import { FieldGroup } from './forms/field-group';
import { FormFrame } from './forms/form-frame';
import { MoneyField } from './forms/money-field';
import { NumberField } from './forms/number-field';
import { PickedField } from './forms/picked-field';
import { PostalCodeField } from './forms/postal-code-field';
import { RadioField } from './forms/radio-field';
import { SegmentField } from './forms/segment-field';
import { SelectField } from './forms/select-field';
import { SwitchField } from './forms/switch-field';
import { TextField } from './forms/text-field';
import { TextareaField } from './forms/textarea-field';
import { UnlockButton } from './forms/unlock-button';
import { ListFrame } from './frames/list-frame';
import { PageFrame } from './frames/page-frame';
import { RecordFrame } from './frames/record-frame';
import { DayStepper } from './lists/day-stepper';
import { FilterPanel } from './lists/filter-panel';
import { ListRows } from './lists/list-rows';
import { LoadFrame } from './lists/load-frame';
import { Row } from './lists/row.directive';
import { SearchField } from './lists/search-field';
import { StateRow } from './lists/state-row';
import { PersonPicture } from './people/person-picture';
import { UnmaskButton } from './people/unmask-button';
import { CurrencyPipe, CustomLabelPipe, PhonePipe } from './text/pipes';
import { AddButton } from './ui/add-button';
import { IconButton } from './ui/icon-button';
import { IconLine } from './ui/icon-line';
import { ItemCard } from './ui/item-card';
import { ItemRow } from './ui/item-row';
import { NoteBox } from './ui/note-box';
import { PageSection } from './ui/page-section';
import { SegmentBar } from './ui/segment-bar';
import { StatusChip } from './ui/status-chip';
import { ValueRow } from './ui/value-row';

// For the `imports` of page components: one constant for each kind of page.
//
// Code that is loaded when the app starts, such as the log-in page, must not import this file. It would add everything
// listed here to the first download.

/** For components that are a part of a page. */
export const uiComponents = [
  AddButton,
  CurrencyPipe,
  CustomLabelPipe,
  FileStrip,
  IconButton,
  IconLine,
  IonButton,
  IonIcon,
  ItemCard,
  ItemRow,
  ListRows,
  LoadFrame,
  NoteBox,
  PageSection,
  PersonPicture,
  PhonePipe,
  Row,
  SearchField,
  SegmentBar,
  StateRow,
  StatusChip,
  UnmaskButton,
  ValueRow,
] as const;

/**
 * The inputs of forms, together with their helpers. `DayStepper` comes from the lists folder but
 * is found only here, so a component that takes just `uiComponents` doesn't get it.
 */
export const formFields = [
  TextareaField,
  CheckField,
  ClearButton,
  DateField,
  DayStepper,
  EditableList,
  EntryBox,
  FieldGroup,
  MoneyField,
  NumberField,
  PickedField,
  PostalCodeField,
  RadioField,
  SegmentField,
  SelectField,
  SwitchField,
  TextField,
  CheckboxesField,
  UnlockButton,
] as const;

/**
 * Holds no `formFields`: a page that uses this set and shows an input must import that array, or
 * the single field, as well.
 */
export const plainPage = [PageFrame, uiComponents] as const;
/**
 * Differs from `plainPage` only in its frame, so the same limit on inputs applies.
 */
export const recordPage = [RecordFrame, uiComponents] as const;
/**
 * Brings the inputs along with the filter panel, because the panel's contents are form fields.
 */
export const listPage = [ListFrame, FilterPanel, uiComponents, formFields] as const;
/**
 * The only set with the two pickers. `FileStrip`, in contrast, is part of `uiComponents` and so
 * comes with every kind of page.
 */
export const formPage = [FormFrame, FilePickerComponent, PicturePicker, uiComponents, formFields] as const;
