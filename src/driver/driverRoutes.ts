/*
 * Splits the driver's screens in two: four tabs, titled in the given language, and a list of
 * routes that have no tab here.
 */
import type { Language } from '@/core/market';
import { appDictionary } from '@/ui/language/appDictionary';
import type { WorkspaceTab } from '@/ui/workspace/WorkspaceTabs';

/**
 * No name in this list is also a route in `driverTabs`.
 */
export const driverHiddenRoutes = [
  'missions/index',
  'missions/[id]',
  'offers/[id]',
  'delivery-proof',
  'bills',
  'statements',
  'ratings',
  'driver-support',
  'stores',
  'payout-methods',
  'financial-accounts',
  'financial-transactions/[id]',
  'statement-details/[id]',
  'sham-cash',
];

/**
 * Titles are looked up at call time, so a change of language needs a new call.
 */
export function driverTabs(language: Language): WorkspaceTab[] {
  return [
    { route: 'index', title: appDictionary['driver.home'][language], icon: 'car-sport' },
    { route: 'earnings', title: appDictionary['driver.earnings'][language], icon: 'wallet' },
    { route: 'notifications', title: appDictionary['settings.notifications'][language], icon: 'notifications' },
    { route: 'profile', title: appDictionary['driver.profile'][language], icon: 'person' },
  ];
}
