/*
 * Shows ReadView in six states: no data, an empty list and a filled list, each with and without an
 * error. readOf builds a fixed read for each state, and the loop hands it to ReadView with the
 * same failure text, empty state and child renderer, so differences between the samples come from
 * the read alone.
 */
import type { Language } from '@/core/market';
import { EmptyState } from '@/ui/controls/EmptyState';
import { FeatureCard, FeatureText } from '@/ui/kits/feature/FeatureParts';
import { type Read, ReadView } from '@/ui/reads/ReadView';
import { Sample } from '../Sample';

const copy = {
  ar: {
    failure: { title: 'تعذر تحميل المتاجر', body: 'تحقق من اتصالك بالإنترنت ثم حاول مرة أخرى.' },
    none: 'لا توجد متاجر بعد',
    noneText: 'ستظهر المتاجر هنا حالما تفتح أبوابها.',
    stores: ['متجر الياسمين', 'مخبز قاسيون'],
  },
  en: {
    failure: { title: 'Unable to load stores', body: 'Check your connection and try again.' },
    none: 'No stores yet',
    noneText: 'Stores appear here as soon as they open.',
    stores: ['Yasmin Store', 'Qasioun Bakery'],
  },
} satisfies Record<Language, object>;

/** A read whose retry ends after a while without a change. */
function readOf(data: string[] | undefined, isError: boolean): Read<string[]> {
  const refetch = () => new Promise<never>((resolve) => setTimeout(resolve, 2000));
  // Counts one past error when isError is set and none otherwise, so the count agrees with the
  // flag.
  return { data, isError, errorUpdateCount: isError ? 1 : 0, refetch };
}

export function ReadParts({ language }: { language: Language }) {
  const text = copy[language];
  // undefined means no answer yet, [] an answer without stores. In the "since" states the data is
  // kept while isError is true, as when a later refresh fails. Without the tuple type each pair
  // would be inferred as an array of mixed values.
  const states: [name: string, read: Read<string[]>][] = [
    ['loading', readOf(undefined, false)],
    ['failed', readOf(undefined, true)],
    ['empty', readOf([], false)],
    ['content', readOf(text.stores, false)],
    ['content, failed since', readOf(text.stores, true)],
    ['empty, failed since', readOf([], true)],
  ];

  return states.map(([name, read]) => (
    <Sample key={name} name={`ReadView: ${name}`}>
      <ReadView
        read={read}
        failure={text.failure}
        empty={<EmptyState icon="storefront-outline" title={text.none} body={text.noneText} />}
      >
        {(stores) =>
          stores.map((store) => (
            <FeatureCard key={store}>
              <FeatureText strong>{store}</FeatureText>
            </FeatureCard>
          ))
        }
      </ReadView>
    </Sample>
  ));
}
