import { z } from 'zod';
import { ApiError, isForPeople, refusalDetails } from '@/core/apiError';
import { call } from '@/core/call';
import { asRecord } from '@/core/coercion';
import { httpMultipart } from '@/core/http';
import type { Language } from '@/core/market';
import { sessionGuard } from '@/core/session/guard';
import type { MobileSession } from '@/core/session/record';
import { files } from '@/platform/files';
import { appendFile } from '@/platform/formFile';
import { HEIC, isHeic } from '@/platform/heic';
import { writeJpeg } from '@/platform/images';

export type ImageFile = { uri: string; name?: string; type?: string; width?: number };

const MAX_IMAGE_UPLOAD_BYTES = 4 * 1024 * 1024;
/**
 * Width in pixels to which larger pictures are reduced. No phone or tablet shows more, and camera photos have three
 * times as much.
 */
const MAX_WIDTH = 1600;

const typesByExtension = new Map([
  ['png', 'image/png'],
  ['webp', 'image/webp'],
  ['jpg', 'image/jpeg'],
  ['jpeg', 'image/jpeg'],
]);
const acceptedTypes = [...typesByExtension.values()];

type PreparedImage = {
  uri: string;
  type: string;
  /** Deletes the temporary files of the preparation. The picked picture itself stays. */
  cleanup: () => Promise<void>;
};

const unreadableImage: Record<Language, string> = {
  ar: 'تعذر تجهيز الصورة. اختر صورة واضحة بصيغة JPEG أو PNG أو WebP وحاول مجددًا.',
  en: 'Unable to prepare this image. Choose a readable JPEG, PNG or WebP image and try again.',
};

/** Converts a picture to an accepted type and size for the upload. Throws a message for the user when that fails. */
export async function prepareImageUpload(image: ImageFile, language: Language = 'ar'): Promise<PreparedImage> {
  const temporary: string[] = [];
  const cleanup = async () => {
    await Promise.allSettled(temporary.map(files.remove));
  };
  try {
    return { ...(await makeAcceptable(image, temporary)), cleanup };
  } catch {
    await cleanup();
    throw new Error(unreadableImage[language]);
  }
}

const MAX_CONVERSIONS = 4;

async function makeAcceptable(image: ImageFile, temporary: string[]) {
  const picked = image.uri.startsWith('/') ? `file://${image.uri}` : image.uri;
  // In a browser, a picked file has a `blob:` address.
  if (!/^(file:\/\/|content:\/\/|blob:)/.test(picked)) throw new Error('The picture is not on this device.');

  let uri = picked;
  if (picked.startsWith('content://')) {
    const id = `${Date.now()}-${Math.random().toString(36).slice(2)}`;
    uri = await files.copyToCache(picked, `merchant-media-${id}`);
    temporary.push(uri);
  }
  let bytes = await files.size(uri);
  if (bytes === 0) throw new Error('The picture is empty.');
  let type = (await isHeic(uri)) ? HEIC : typeOf(image);
  let width: number | undefined;
  let isTooWide = (image.width ?? 0) > MAX_WIDTH;
  // A logo in another format may be transparent, and a JPEG would give it a black background.
  const isAcceptable = () =>
    acceptedTypes.includes(type) && hasUploadSize(bytes) && !(isTooWide && type === 'image/jpeg');

  for (let left = MAX_CONVERSIONS; left > 0 && !isAcceptable(); left -= 1) {
    const output = await writeJpeg(uri, { quality: 0.8, size: nextSize(width, isTooWide) });
    isTooWide = false;
    if (output.uri !== picked) temporary.push(output.uri);
    ({ uri, width } = output);
    type = 'image/jpeg';
    bytes = await files.size(uri);
  }
  if (!hasUploadSize(bytes)) throw new Error('The picture stays too large.');
  return { uri, type };
}

/** The first conversion to JPEG keeps the width if it may, since that alone usually makes the file small enough. */
function nextSize(width: number | undefined, isTooWide: boolean) {
  if (width === undefined) return isTooWide ? { width: MAX_WIDTH } : undefined;
  return { width: Math.min(MAX_WIDTH, Math.max(320, Math.floor(width * 0.7))) };
}

function hasUploadSize(bytes: number): boolean {
  return bytes > 0 && bytes <= MAX_IMAGE_UPLOAD_BYTES;
}

function typeOf({ uri, name, type }: ImageFile): string {
  const extension = (name || uri).split('.').at(-1)?.toLowerCase() ?? '';
  return type?.toLowerCase() || typesByExtension.get(extension) || '';
}

const sessionChanged: Record<Language, string> = {
  ar: 'تغيّرت جلسة الدخول. أعد المحاولة.',
  en: 'Your sign-in session changed. Please try again.',
};

const UPLOAD_TIMEOUT_MS = 45_000;

/** Kind of picture that belongs to the store itself, not to a product. */
export type StorePicture = 'logo' | 'cover';

export function uploadProductImage(session: MobileSession, image: ImageFile): Promise<{ url: string }> {
  return upload(session, image, { path: '/api/merchant/uploads/product-image' });
}

export function uploadStoreImage(
  session: MobileSession,
  type: StorePicture,
  image: ImageFile,
): Promise<{ url: string }> {
  return upload(session, image, { path: '/api/merchant/uploads/store-image', type });
}

type Place = { path: '/api/merchant/uploads/product-image' | '/api/merchant/uploads/store-image'; type?: StorePicture };

async function upload(session: MobileSession, image: ImageFile, { path, type: place }: Place) {
  if (!session.accessToken || session.applicationOnly) {
    throw new ApiError('A signed mobile session is required for upload.', 'UNAUTHORIZED', 401);
  }
  const assertCurrentSession = sessionGuard();
  const { uri, type, cleanup } = await prepareImageUpload(image, session.locale);
  try {
    const formData = new FormData();
    if (place) formData.append('type', place);
    await appendFile(formData, 'file', { uri, type, name: type.replace('/', '.') });
    // Preparing a large picture takes seconds, in which another user may have signed in.
    assertCurrentSession();
    const answer = await httpMultipart({
      path,
      ...call(session),
      timeoutMs: UPLOAD_TIMEOUT_MS,
      formData,
      answer: z.unknown(),
    });
    const { url } = asRecord(answer);
    if (!isFilledText(url)) throw new ApiError(UPLOAD_FAILED, 'SERVER', undefined, answer);
    return { url };
  } catch (error) {
    throw uploadError(error, session.locale);
  } finally {
    await cleanup();
  }
}

const UPLOAD_FAILED = 'Upload failed';

/** A gateway may allow less than the server, and refuse the picture without a word. */
const tooLarge: Record<Language, string> = {
  ar: 'الصورة كبيرة جدًا. اختر صورة أصغر.',
  en: 'This image is too large. Choose a smaller one.',
};

/** The error with the server's own sentence as its message, which says best what is wrong with a picture. */
function uploadError(error: unknown, language: Language): unknown {
  if (!(error instanceof ApiError)) return error;
  const { code, status, details } = error;
  if (code === 'SESSION_CHANGED') return new ApiError(sessionChanged[language], code);
  if (status === undefined) return error;
  const { error: reason, message } = refusalDetails(error);
  // A gateway answers with an HTML page instead of a sentence.
  const said = [details, reason, message]
    .filter(isFilledText)
    .map((text) => text.trim())
    .filter((text) => !text.startsWith('<'));
  // Screens have words of their own for some codes, such as FORBIDDEN.
  const otherwise = status === 413 ? tooLarge[language] : (said[0] ?? UPLOAD_FAILED);
  return new ApiError(said.find(isForPeople) ?? otherwise, code, status, details);
}

function isFilledText(value: unknown): value is string {
  return typeof value === 'string' && value.trim() !== '';
}
