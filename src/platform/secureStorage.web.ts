import { storage, type TextStorage } from './storage';

/** Browsers have no keystore for pages. The browser build is for trying the app, not for real accounts. */
export const secureStorage: TextStorage = storage;
