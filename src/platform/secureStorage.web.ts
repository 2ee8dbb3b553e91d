import { storage, type TextStorage } from './storage';

/** A browser has no keystore for pages. The browser build is for trying the app, not for real accounts. */
export const secureStorage: TextStorage = storage;
