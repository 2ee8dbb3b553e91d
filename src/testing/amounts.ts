/*
 * Makes SYP money from a plain number: 12.5 becomes 1250n.
 */
import { type Money, money } from '@/core/money';

export const pounds = (amount: number): Money => money(BigInt(Math.round(amount * 100)), 'SYP');
