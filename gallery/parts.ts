/*
 * Registers the kits that the gallery can show, under the keys by which they are requested.
 * `GalleryPage` takes the `part` parameter of its route as the key and renders the `Parts` of the
 * entry with the current language. A kit therefore becomes reachable by an import and an entry
 * here, and renaming a key changes the address under which it is found.
 */
import type { ComponentType } from 'react';
import type { Language } from '@/core/market';
import { AvatarParts } from './parts/AvatarParts';
import { CodParts } from './parts/CodParts';
import { ControlParts } from './parts/ControlParts';
import { CustomerParts } from './parts/CustomerParts';
import { DateTimeParts } from './parts/DateTimeParts';
import { FeatureParts } from './parts/FeatureParts';
import { GeographyParts } from './parts/GeographyParts';
import { MoneyParts } from './parts/MoneyParts';
import { OrderParts } from './parts/OrderParts';
import { PaymentCopyParts } from './parts/PaymentCopyParts';
import { RatingParts } from './parts/RatingParts';
import { ReadParts } from './parts/ReadParts';
import { RegistrationPageParts, RegistrationParts } from './parts/RegistrationParts';
import { SheetParts } from './parts/SheetParts';
import { V2Parts } from './parts/V2Parts';
import { WidgetParts } from './parts/WidgetParts';

/**
 * A closed list, so a misspelt workspace in an entry below fails the type check.
 */
export type Area = 'auth' | 'customer' | 'merchant' | 'driver' | 'tenant';

/**
 * The record below is keyed by plain strings, so the type check does not notice a key without an
 * entry. Whoever looks one up has to expect undefined, as `GalleryPage` does with `?.`.
 */
type GalleryPart = {
  /** Workspaces in which the parts look different or are used. */
  areas: Area[];
  /**
   * Gets nothing but the language. Sample data and state, such as the chosen tab or the open
   * sheet, have to live in the component itself.
   */
  Parts: ComponentType<{ language: Language }>;
};

/** One entry for each kit. Its component shows all parts of the kit, in every state that a user can see. */
export const galleryParts: Record<string, GalleryPart> = {
  controls: { areas: ['auth', 'customer', 'merchant', 'driver', 'tenant'], Parts: ControlParts },
  reads: { areas: ['auth', 'customer', 'merchant', 'driver', 'tenant'], Parts: ReadParts },
  sheets: { areas: ['auth', 'customer'], Parts: SheetParts },
  v2: { areas: ['auth', 'customer', 'driver', 'tenant'], Parts: V2Parts },
  cod: { areas: ['auth', 'customer'], Parts: CodParts },
  money: { areas: ['customer'], Parts: MoneyParts },
  registration: { areas: ['auth'], Parts: RegistrationParts },
  registrationPage: { areas: ['auth'], Parts: RegistrationPageParts },
  paymentCopy: { areas: ['customer'], Parts: PaymentCopyParts },
  geography: { areas: ['auth', 'customer', 'tenant'], Parts: GeographyParts },
  widgets: { areas: ['customer', 'merchant', 'driver', 'tenant'], Parts: WidgetParts },
  dateTime: { areas: ['merchant', 'tenant'], Parts: DateTimeParts },
  feature: { areas: ['driver', 'tenant'], Parts: FeatureParts },
  customer: { areas: ['customer'], Parts: CustomerParts },
  orders: { areas: ['customer', 'driver', 'tenant'], Parts: OrderParts },
  ratings: { areas: ['customer', 'driver', 'merchant'], Parts: RatingParts },
  avatar: { areas: ['customer', 'driver'], Parts: AvatarParts },
};
