import { type Money, money } from '@/core/money';

export const pounds = (amount: number): Money => money(BigInt(Math.round(amount * 100)), 'SYP');

/** A text as people read it: without the marks that keep its order, and with usual spaces. */
export const plain = (text: string) => text.replace(/[\u2066-\u2069\u200e\u200f]/g, '').replaceAll('\u00a0', ' ');
