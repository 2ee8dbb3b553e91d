import type { Language } from '@/core/market';
import { deviceLocation, type PostalPlace } from '@/platform/location';
import type { Position, PositionFix } from '@/platform/positionFix';
import { offerSettings } from '@/ui/dialogs/offerSettings';
import { copyByLanguage } from '@/ui/language/copyTable';

const POSITION_MS = 15_000;
/** In metres. A position with a larger error, as a mast of the phone's network gives it, may lie streets away. */
const LARGEST_ERROR = 200;
export const isRough = ({ accuracy }: Pick<PositionFix, 'accuracy'>) => (accuracy ?? 0) > LARGEST_ERROR;
/** Without a network, Android's address service may never answer. */
const PLACE_MS = 8000;

const copy = copyByLanguage({
  services: { ar: 'خدمات الموقع متوقفة.', en: 'Location services are off.' },
  approximate: {
    ar: 'سمحت بالموقع التقريبي فقط، وقد يبعد كيلومترين عن بابك. اسمح بالموقع الدقيق، أو أدخل العنوان يدويًا.',
    en: 'Only your approximate location is allowed, which can be two kilometres off. Allow the precise one, or enter the address manually.',
  },
  rough: {
    ar: 'لا يعرف هاتفك مكانك إلا تقريبًا. فعّل «دقة الموقع» في إعدادات الموقع أو اخرج إلى مكان مكشوف، أو أدخل العنوان يدويًا.',
    en: 'Your phone only knows roughly where you are. Switch on “Location accuracy” in its location settings or step outside, or enter the address manually.',
  },
});

/**
 * Position of the device, precise enough for a door. Asks for permission and location services where needed. The message
 * of an error names what is missing, such as `LOCATION_PERMISSION_DENIED`. `mayBeRough` is for an address of which nothing
 * else says where it lies.
 */
export async function readCustomerCurrentLocation(mayBeRough = false): Promise<PositionFix> {
  const given = await deviceLocation.permission();
  const { granted, precise } = given.precise ? given : await deviceLocation.requestPermission();
  if (!granted) throw new Error('LOCATION_PERMISSION_DENIED');
  if (!precise) throw new Error('LOCATION_APPROXIMATE');

  if (!(await deviceLocation.isSwitchedOn())) {
    await deviceLocation.requestSwitchOn().catch(() => undefined);
    if (!(await deviceLocation.isSwitchedOn())) throw new Error('LOCATION_SERVICES_DISABLED');
  }
  const position = await within(POSITION_MS, deviceLocation.position());
  if (!mayBeRough && isRough(position)) throw new Error('LOCATION_ROUGH');
  return position;
}

/** What Android calls a street that has no name. */
const nameless: (string | null)[] = ['Unnamed Road', 'طريق بدون اسم'];

/** The address at a position, if the device knows one. */
export async function readPostalPlace(position: Position): Promise<PostalPlace | undefined> {
  const [place] = await within(PLACE_MS, deviceLocation.postalPlaces(position)).catch(() => []);
  const named = (text: string | null) => (nameless.includes(text) ? null : text);
  return place && { ...place, street: named(place.street), name: named(place.name) };
}

function within<Result>(longestMs: number, reading: Promise<Result>): Promise<Result> {
  let timer: ReturnType<typeof setTimeout>;
  const tooLate = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new Error('LOCATION_TIMEOUT')), longestMs);
  });
  return Promise.race([reading, tooLate]).finally(() => clearTimeout(timer));
}

type Texts = { title: string; denied: string; notFound: string };

/** Says why there is no position, and leads to the settings where they help. */
export function tellNoPosition(error: unknown, language: Language, { title, denied, notFound }: Texts): void {
  const { services, approximate, rough } = copy[language];
  const { ofDevice, ofApp } = deviceLocation.settings ?? {};
  const reasons = new Map([
    ['LOCATION_SERVICES_DISABLED', { message: services, settings: ofDevice }],
    ['LOCATION_PERMISSION_DENIED', { message: denied, settings: ofApp }],
    ['LOCATION_APPROXIMATE', { message: approximate, settings: ofApp }],
    ['LOCATION_ROUGH', { message: rough, settings: ofDevice }],
  ]);
  const reason = reasons.get(error instanceof Error ? error.message : '') ?? { message: notFound };
  offerSettings(language, { title, ...reason });
}
