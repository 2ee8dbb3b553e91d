/*
 * Shows the page frame, tabs, cards, settlement notes and load states of one kit with sample
 * texts. `FeatureParts` holds a single piece of state, the chosen tab; the other samples are fixed
 * by their props. `FeatureState` appears three times, for loading, for an error with a retry, and
 * for an empty result.
 */
import { useState } from 'react';
import { View } from 'react-native';
import type { Language } from '@/core/market';
import { FeatureCard, FeatureState, FeatureText, SettlementNote } from '@/ui/kits/feature/FeatureParts';
import { FeatureTabs } from '@/ui/kits/feature/FeatureTabs';
import { Page } from '@/ui/page/Page';
import { Sample } from '../Sample';

const copy = {
  ar: {
    title: 'متاجري ودعواتي',
    subtitle: 'المتاجر التي تعمل لديها، وما ينتظر ردّك.',
    store: 'متجر الياسمين',
    area: 'دمشق، المزة. تسلّم الطلبات من الباب الخلفي.',
    empty: 'لا توجد متاجر مرتبطة بحسابك',
    tabs: ['المتاجر', 'الدعوات', 'السجل', 'الأرشيف'],
  },
  en: {
    title: 'My stores and invitations',
    subtitle: 'The stores that you work for, and what waits for your answer.',
    store: 'Yasmin Store',
    area: 'Damascus, Mezzeh. Orders are handed out at the back door.',
    empty: 'No stores are linked to your account',
    tabs: ['Stores', 'Invitations', 'History', 'Archive'],
  },
} satisfies Record<Language, object>;

/**
 * Keeps the retry pending for two seconds, long enough to see how the part behaves meanwhile.
 */
const aWhile = () => new Promise((resolve) => setTimeout(resolve, 2000));

/**
 * `Page` gets a fixed height of 420 because the scroll view around it offers no height to fill.
 * The margin of -20 cancels the padding of `GalleryPage`, so it reaches both edges.
 */
export function FeatureParts({ language }: { language: Language }) {
  const text = copy[language];
  const [tab, setTab] = useState('0');
  // The ids are positions as strings, '0' to '3', which is why the state starts as a string. Both
  // rows of tabs share that state: with '2' chosen in the long row, the short one, cut to '0' and
  // '1', has no tab that matches.
  const tabs = text.tabs.map((label, index) => ({ id: String(index), label }));

  return (
    <>
      <Sample name="Page">
        <View style={{ height: 420, marginHorizontal: -20 }}>
          <Page title={text.title} subtitle={text.subtitle}>
            <FeatureTabs value={tab} onChange={setTab} tabs={tabs} />
            <FeatureTabs value={tab} onChange={setTab} tabs={tabs.slice(0, 2)} />
          </Page>
        </View>
      </Sample>
      <Sample name="FeatureCard, FeatureText">
        <FeatureCard>
          <FeatureText strong>{text.store}</FeatureText>
          <FeatureText>{text.area}</FeatureText>
        </FeatureCard>
      </Sample>
      <Sample name="SettlementNote">
        <SettlementNote mode="MERCHANT_MANAGED" />
        <SettlementNote mode="DIRECT_TO_DRIVER" frozen />
      </Sample>
      <Sample name="FeatureState">
        <FeatureState loading error={undefined} empty={text.empty} />
        <FeatureState loading={false} error={new Error()} empty={text.empty} retry={aWhile} />
        <FeatureState loading={false} error={undefined} empty={text.empty} />
      </Sample>
    </>
  );
}
