import type { CustomerProduct } from '@/catalogue/marketplace';
import { useStoreProducts } from '@/catalogue/stores.queries';
import { asArray, asRecord, asString } from '@/core/coercion';
import type { CustomerCartItem } from './cart';
import { LineChoices } from './LineChoices';

/** The menu is read for its names, which hardly ever change. */
const HARDLY_CHANGES = { staleTime: 5 * 60_000 };

/** The size and the extras of a line in the basket. Where the server sends only their ids, the store's menu names them. */
export function CartLineChoices({ line }: { line: CustomerCartItem }) {
  const { storeId, productId, variantName, selectedOptions } = line;
  const variantId = asString(line.variantId ?? line.selections?.variantId);
  const chosen = Object.values(line.selections ?? {}).flatMap(asArray);
  const isNamed = (variantName !== null || !variantId) && (selectedOptions.length > 0 || chosen.length === 0);

  const { data: menu } = useStoreProducts(isNamed ? '' : storeId, HARDLY_CHANGES);
  // Keeps the place until the menu comes, also after a failed read, so that the names do not move the buttons below them.
  if (!isNamed && !menu) return <LineChoices line={{ ...line, variantName: variantName ?? '…' }} />;
  const product = menu?.find(({ id }) => id === productId);
  if (isNamed || !product) return <LineChoices line={line} />;
  return (
    <LineChoices
      line={{
        variantName: variantName ?? product.variants.find(({ id }) => id === variantId)?.name ?? null,
        selectedOptions: selectedOptions.length > 0 ? selectedOptions : namesOf(chosen, product),
      }}
    />
  );
}

/** Two groups may have a choice with the same id. */
function namesOf(chosen: unknown[], { optionGroups, addOnGroups }: CustomerProduct) {
  return chosen.map(asRecord).map(({ groupId, id, optionId, addOnId }) => {
    const group = [...optionGroups, ...addOnGroups].find((offered) => offered.id === asString(groupId));
    const choice = group?.choices.find((offered) => offered.id === asString(id ?? optionId ?? addOnId));
    return { groupName: group?.name, name: choice?.name };
  });
}
