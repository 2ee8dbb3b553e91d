/*
 * Brings together four reads: missions, the driver's finance, the financial overview and presence.
 * The missions are worked out first, because `busy` goes into `useAvailability` and also decides
 * whether the orders stand above or below the availability card. Figures become text here, with
 * '-' for what is not known, and the components below lay them out. The page, the orders and the
 * presence failure share one `refetch`, so a retry in one place renews all four reads.
 */
import { useFocusEffect } from 'expo-router';
import { useCallback, useEffect, useRef } from 'react';
import { type ScrollViewInstance, StyleSheet } from 'react-native';
import { useFinancialV2Overview } from '@/finance/accounts/financialOverview.queries';
import { financePresentationCopy } from '@/finance/financePresentation.copy';
import { useDriverFinance } from '@/finance/statements/roleFinance.queries';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { formatMoney } from '@/ui/money/formatMoney';
import { Page } from '@/ui/page/Page';
import { ReadView } from '@/ui/reads/ReadView';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { HomeThemeControl } from '@/ui/widgets/HomeThemeControl';
import { driverPortalLabel } from '../driver.copy';
import { readFailure } from '../kit/ReadFailure';
import { ensureDriverLocationNotificationChannel } from '../location/notificationPermission';
import { driverWorkspace } from '../missions/missionModel';
import { useDriverMissions } from '../missions.queries';
import { DriverAvailabilityCard } from './DriverAvailabilityCard';
import { Greeting } from './Greeting';
import { HomeFigures } from './HomeFigures';
import { HomeOrders } from './HomeOrders';
import { useAvailability } from './useAvailability';

/** The driver's home: whether they are online, their figures and their missions. */
export function DriverHomeScreen() {
  const { language } = useI18n();
  const { theme } = useTheme();

  const feed = useDriverMissions();
  const summary = useDriverFinance();
  // Only the balances are shown, and with a hundred transactions each visit would cost many times as much.
  const account = useFinancialV2Overview({ take: 1 });
  const { active, busy } = driverWorkspace(feed.data);
  const { presence, isOnShift, isConnected, isOutside, isWorking, isDisabled, status, toggle } = useAvailability(busy);
  const refetch = () => Promise.all([presence, feed, summary, account].map((read) => read.refetch()));

  const page = useRef<ScrollViewInstance>(null);
  // Runs when the screen gains focus and when `busy` changes while it has it. Without
  // `useCallback` the effect would be new on each render and would keep pulling a scrolling driver
  // back to the top.
  useFocusEffect(
    useCallback(() => {
      // The driver may have accepted it further down, among the offers.
      if (busy) page.current?.scrollTo({ y: 0, animated: false });
    }, [busy]),
  );

  useEffect(() => {
    // Runs again when the language changes. A failure is dropped, because the screen works without
    // the channel and an unhandled rejection would help nobody.
    void ensureDriverLocationNotificationChannel(language).catch(() => undefined);
  }, [language]);

  // The type of the key is taken from `driverPortalLabel`, so an unknown key does not compile.
  const text = (key: Parameters<typeof driverPortalLabel>[1]) => driverPortalLabel(language, key);
  // Zero is a real count and is shown; '-' means not loaded. That is why the calls pass `feed.data
  // && active.length`: it stays undefined until the missions arrive.
  const count = (number: number | undefined) => (number === undefined ? '-' : formatCount(number, language));
  // Empty until the account has loaded, so the helpers below need no check of their own.
  const { balances = [] } = account.data?.financialV2 ?? {};
  /** One amount for each currency. */
  const money = (stage: 'pending' | 'paid') => {
    // Balances in SYP and USD give two strings, which are not added up. Without balances the list
    // is ['-'], so the figure keeps a line.
    const sums = balances.map((balance) => formatMoney(balance[stage], language));
    return sums.length > 0 ? sums : ['-'];
  };
  // Unlike `money`, this may return an empty list, which hides the figure. An empty array inside
  // `flatMap` adds nothing: amounts of 1250n and 0n give one string. `minor` is a bigint, hence
  // the comparison with `0n`.
  const moneyIfAny = (stage: 'available' | 'inTransfer') =>
    balances.flatMap(({ [stage]: amount }) => (amount && amount.minor !== 0n ? formatMoney(amount, language) : []));
  // Joined into one string because it is used within sentences, on the bills shortcut and in the
  // card at the bottom.
  const paid = money('paid').join(' · ');
  const line = [styles.line, { color: theme.text }];
  // The key keeps an open offer open while its place changes.
  const orders = (
    <HomeOrders key="orders" feed={{ ...feed, refetch }} isConnected={isConnected} isOutside={isOutside} />
  );

  return (
    <Page ref={page} heading={<Greeting />} onRefresh={refetch}>
      <HomeThemeControl compact />
      {busy && orders}
      <DriverAvailabilityCard
        connected={isConnected}
        onShift={isOnShift}
        outside={isOutside}
        busy={isWorking}
        disabled={isDisabled}
        status={status}
        onPress={toggle}
      />
      <ReadView
        read={{ ...presence, refetch }}
        failure={readFailure(presence, language)}
        // The availability card above already shows that its state is loading.
        loading={false}
      >
        {() => null}
      </ReadView>
      {!busy && orders}
      <HomeFigures
        active={count(feed.data && active.length)}
        deliveries={count(summary.data?.totalDeliveries)}
        pending={money('pending')}
        ready={moneyIfAny('available')}
        inTransfer={moneyIfAny('inTransfer')}
        paid={paid}
      />
      <Card>
        <Text role="heading" style={[styles.title, { color: theme.text }]}>
          {text('deliveredOnlyTruth')}
        </Text>
        <Text style={line}>{`${financePresentationCopy[language].recordPaid}: ${paid}`}</Text>
        <Text style={line}>{`${text('rejectedLabel')}: ${count(feed.data?.rejectedOrders.length)}`}</Text>
      </Card>
    </Page>
  );
}

const styles = StyleSheet.create({
  title: { ...font.bold, fontSize: 18, lineHeight: 28 },
  line: { ...font.medium, fontSize: 16, lineHeight: 26 },
});
