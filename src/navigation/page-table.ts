import { InjectionToken, InputSignal, Type } from '@angular/core';

/** The app's page table adds itself here by declaration merging, so that this layer imports no page. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface Register {}

export interface PageRow {
  /** The part of the app's address that stands for the page. */
  readonly segment?: string;
  readonly load: () => Promise<Type<unknown>>;
  /** What lies between the dashboard and this page when the app is opened at its address, bottom first. */
  readonly history?: readonly string[];
  /** A page that needs a record from its opener can't be opened by its address: this one opens instead. */
  readonly listedBy?: string;
  /** Its `Here` is the session's condominium, whichever that becomes. All other pages stay where they were opened. */
  readonly followsSession?: boolean;
}

export type PageTable = Readonly<Record<string, PageRow>>;
export const PAGE_TABLE = new InjectionToken<PageTable>('PageTable');

type Pages = Register extends { pages: infer Table } ? Table : Record<string, PageRow>;
export type PageName = keyof Pages & string;

/** A row's `load` is typed as the page's class or, because of how rows are checked, any class: only the former counts. */
type Own<Class> = Class extends Type<infer Page> ? (unknown extends Page ? never : Page) : never;

type Page<Name extends PageName> = Own<Awaited<ReturnType<Pages[Name]['load']>>>;

type Given<Member> = Member extends InputSignal<infer Value> ? Value : never;

type Inputs<Of> = { [Key in keyof Of as [Given<Of[Key]>] extends [never] ? never : Key]?: Given<Of[Key]> };

/** What the opener of a page may hand over. An empty type would let anything pass. */
export type ParamsOf<Name extends PageName> = Name extends unknown
  ? [keyof Inputs<Page<Name>>] extends [never]
    ? Record<string, never>
    : Inputs<Page<Name>>
  : never;

export interface ThisPage<Result> {
  /**
   * Closes the page wherever it stands: in the stack, in a modal, in a popover. Resolves once it is gone; a second tap
   * meanwhile closes nothing more, and what follows it never runs.
   */
  close(result?: Result): Promise<void>;
}

/** What a page hands back: the type it gives to its `page = thisPage<Result>()`. */
export type ResultOf<Name extends PageName> =
  Page<Name> extends { page: ThisPage<infer Result> } ? Result | undefined : undefined;
