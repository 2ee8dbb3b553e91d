/*
 * Serves the legal texts and the text about the marketplace as JSON, from a map held in memory.
 * The slug in the path picks a document, the locale query picks one of its two languages, and the
 * handler adds a date and a version. Titles, summaries and sections go out as they stand in the
 * map, so new wording needs no other change to the code here.
 */
import { Hono } from 'hono';
import type { Language } from '../../src/core/market.ts';
import { refuse, type SandboxEnv } from '../server/requests.ts';

/**
 * A section has the same id in Arabic and in English, so the id names it whatever the language.
 * bullets is absent from the answer when a section has none, so a reader has to expect that.
 */
type Section = { id: string; title: string; paragraphs: string[]; bullets?: string[] };
/**
 * Holds the part that differs by language. effectiveDate and version are not in it, because the
 * handler adds them to each answer.
 */
type Document = { title: string; eyebrow: string; summary: string; sections: Section[] };

/**
 * The constant documents is declared further down. That works because the handler reads it only
 * when a request comes, after the module has loaded; reading it while the routes are being built
 * would throw a ReferenceError.
 */
export const legal = new Hono<SandboxEnv>().get('/api/legal/documents/:slug', (c) => {
  // The slug must match a key exactly, in case too: terms-and-conditions gives a document,
  // Terms-And-Conditions the 404. A Map has no inherited keys that a slug such as constructor
  // could hit, as a plain object would. The lines below use the result without a check, so they
  // rely on refuse not returning.
  const document = documents.get(c.req.param('slug')) ?? refuse(404, 'There is no such document.');
  // Only the exact value en gives English. A missing locale, EN and en-US all give Arabic.
  const language = c.req.query('locale') === 'en' ? 'en' : 'ar';
  // The spread makes a new object, so the stored text stays unchanged. The two added fields are
  // the same for each document and language; they do not follow from the text, so new wording
  // leaves them as they are until they are edited here.
  return c.json({ document: { ...document[language], effectiveDate: '2026-01-15', version: '1.0' } });
});

/**
 * The Record type demands a text for each Language, so the compiler reports a document that lacks
 * one, and the lookup by language needs no fallback. Of two entries with the same slug the later
 * one would win without a message.
 */
const documents = new Map<string, Record<Language, Document>>([
  [
    'privacy-policy',
    {
      ar: {
        title: 'سياسة الخصوصية',
        eyebrow: 'بياناتك',
        summary: 'نوضح هنا ما نجمعه من بيانات، ولماذا نحتاج إليها، ومن يطلع عليها، وكيف تتحكم بها.',
        sections: [
          {
            id: 'collected',
            title: 'البيانات التي نجمعها',
            paragraphs: ['نجمع ما يلزم لإيصال طلبك فقط، ونحصل على معظمه منك مباشرة عند إنشاء الحساب أو عند الطلب.'],
            bullets: [
              'الاسم والبريد الإلكتروني ورقم الهاتف',
              'عناوين التوصيل التي تحفظها',
              'الطلبات وطرق الدفع المستخدمة فيها',
              'موقع السائق أثناء مهمة توصيل جارية',
            ],
          },
          {
            id: 'use',
            title: 'كيف نستخدم بياناتك',
            paragraphs: [
              'نستخدم البيانات لتنفيذ الطلبات والتواصل معك بشأنها وحماية حسابك من الاستخدام غير المصرح به.',
              'لا نبيع بياناتك، ولا نستخدمها في إعلانات جهات أخرى.',
            ],
          },
          {
            id: 'sharing',
            title: 'من يطلع على بياناتك',
            paragraphs: ['يرى كل طرف ما يحتاج إليه لأداء دوره في الطلب، ولا يرى غير ذلك.'],
            bullets: ['المتجر: محتوى الطلب واسم العميل', 'السائق: عنوان التوصيل ورقم الهاتف حتى التسليم'],
          },
          {
            id: 'rights',
            title: 'حقوقك',
            paragraphs: ['يمكنك الاطلاع على بياناتك وتصحيحها من ملفك الشخصي، ويمكنك أن تطلب حذفها عبر الدعم.'],
          },
        ],
      },
      en: {
        title: 'Privacy Policy',
        eyebrow: 'Your data',
        summary: 'What we collect, why we need it, who sees it and how you stay in control of it.',
        sections: [
          {
            id: 'collected',
            title: 'The data we collect',
            paragraphs: [
              'We collect only what it takes to deliver your order, and most of it comes from you when you sign up or order.',
            ],
            bullets: [
              'Your name, email and phone number',
              'The delivery addresses that you save',
              'Your orders and how they were paid',
              'A driver’s position while a delivery is under way',
            ],
          },
          {
            id: 'use',
            title: 'How we use it',
            paragraphs: [
              'We use your data to carry out orders, to write to you about them and to keep others out of your account.',
              'We do not sell your data and do not use it for the advertising of others.',
            ],
          },
          {
            id: 'sharing',
            title: 'Who sees it',
            paragraphs: ['Everybody who works on an order sees what their part of it needs, and nothing else.'],
            bullets: [
              'The store: what was ordered, and the customer’s name',
              'The driver: the delivery address and phone number, until the order is handed over',
            ],
          },
          {
            id: 'rights',
            title: 'Your rights',
            paragraphs: ['You can read and correct your data in your profile, and ask support to delete it.'],
          },
        ],
      },
    },
  ],
  [
    'terms-and-conditions',
    {
      ar: {
        title: 'الشروط والأحكام',
        eyebrow: 'قواعد الاستخدام',
        summary: 'القواعد التي تنظم الطلب والتوصيل والدفع بينك وبين المتاجر والسائقين.',
        sections: [
          {
            id: 'account',
            title: 'حسابك',
            paragraphs: ['الحساب شخصي، وأنت مسؤول عن سرية كلمة المرور وعن صحة بياناتك.'],
          },
          {
            id: 'orders',
            title: 'الطلبات والأسعار',
            paragraphs: [
              'يصبح الطلب ملزمًا عندما يقبله المتجر. يحدد المتجر أسعاره، وتظهر رسوم التوصيل قبل تأكيد الطلب.',
            ],
          },
          {
            id: 'cancelling',
            title: 'الإلغاء',
            paragraphs: ['يمكنك إلغاء الطلب دون رسوم إلى أن يبدأ المتجر بتحضيره.'],
          },
        ],
      },
      en: {
        title: 'Terms and Conditions',
        eyebrow: 'Rules of use',
        summary: 'The rules for ordering, delivery and payment between you, the stores and the drivers.',
        sections: [
          {
            id: 'account',
            title: 'Your account',
            paragraphs: ['An account is personal. Keep its password to yourself and its details correct.'],
          },
          {
            id: 'orders',
            title: 'Orders and prices',
            paragraphs: [
              'An order binds both sides once the store accepts it. Stores set their prices; you see the delivery fee before you confirm.',
            ],
          },
          {
            id: 'cancelling',
            title: 'Cancelling',
            paragraphs: ['You can cancel free of charge until the store starts to prepare the order.'],
          },
        ],
      },
    },
  ],
  [
    'about',
    {
      ar: {
        title: 'حول NOLTO Devid',
        eyebrow: 'من نحن',
        summary: 'سوق واحد يجمع المتاجر والسائقين والعملاء في مدينتك.',
        sections: [
          {
            id: 'roles',
            title: 'لكل دور مساحته',
            paragraphs: ['يطلب العملاء من المتاجر القريبة، ويدير التجار متاجرهم، ويوصل السائقون الطلبات إلى الباب.'],
          },
        ],
      },
      en: {
        title: 'About NOLTO Devid',
        eyebrow: 'Who we are',
        summary: 'One marketplace for the stores, the drivers and the customers of your city.',
        sections: [
          {
            id: 'roles',
            title: 'A place for every role',
            paragraphs: [
              'Customers order from stores nearby, merchants run their store, drivers bring orders to the door.',
            ],
          },
        ],
      },
    },
  ],
]);
