import { createContext, type PropsWithChildren, useContext, useEffect, useRef, useState } from 'react';
import { useAuth } from '@/core/auth/AuthProvider';
import type { MobileSession } from '@/core/session/record';
import { oneAtATime } from '@/platform/oneAtATime';
import { storage } from '@/platform/storage';

export type LocalCartItem = {
  productId: string;
  storeId: string;
  name: string;
  price: number;
  imageUrl?: string;
  qty: number;
};

type Product = Pick<LocalCartItem, 'storeId' | 'name' | 'price' | 'imageUrl'> & { id: string };

type Cart = {
  items: LocalCartItem[];
  addItem: (product: Product, qty?: number) => Promise<void>;
  removeItem: (productId: string) => Promise<void>;
  setQty: (productId: string, qty: number) => Promise<void>;
  clear: () => Promise<void>;
  subtotal: number;
  deliveryFee: number;
  total: number;
  count: number;
};

const CartContext = createContext<Cart | null>(null);

export function useCart(): Cart {
  const cart = useContext(CartContext);
  if (!cart) throw new Error('useCart must be used within CartProvider');
  return cart;
}

function keyFor(user: MobileSession | null): string {
  return `@nolto_sy_cart:${user?.tenantId || 'unscoped'}:${user?.id ?? 'anonymous'}`;
}

/** Reads the stored items. None where an older version of the app has left a cart of another shape. */
async function readItems(key: string): Promise<LocalCartItem[]> {
  const stored: unknown = JSON.parse((await storage.read(key)) ?? '[]');
  return Array.isArray(stored) && stored.every(isItem) ? stored : [];
}

/** Whether an entry has the numbers that are added up. */
function isItem(entry: Partial<LocalCartItem> | null): boolean {
  return typeof entry?.price === 'number' && typeof entry.qty === 'number';
}

/**
 * Provides a cart that is stored on the device only, one for each user and tenant. Orders are placed from the cart on
 * the server.
 */
export function CartProvider({ children }: PropsWithChildren) {
  const key = keyFor(useAuth().user);
  const [items, setItems] = useState<LocalCartItem[]>([]);
  const [inTurn] = useState(oneAtATime);
  const shownKey = useRef(key);

  const show = (from: string, found: LocalCartItem[]) => {
    if (shownKey.current === from) setItems(found);
  };

  useEffect(() => {
    shownKey.current = key;
    let isCurrent = true;
    readItems(key).then(
      (stored) => isCurrent && setItems(stored),
      () => undefined,
    );
    return () => {
      isCurrent = false;
    };
  }, [key]);

  /** Changes the stored items, which may be newer than those on the screen. */
  const change = (next: (stored: LocalCartItem[]) => LocalCartItem[] | undefined) =>
    inTurn(async () => {
      const changed = next(await readItems(key));
      if (!changed) return;
      await storage.write(key, JSON.stringify(changed));
      show(key, changed);
    });

  const subtotal = items.reduce((sum, { price, qty }) => sum + price * qty, 0);
  const cart: Cart = {
    items,
    addItem: ({ id: productId, storeId, name, price, imageUrl }, qty = 1) =>
      change((stored) => {
        const added = { productId, storeId, name, price, imageUrl, qty };
        // A cart holds products of one store only: a product of another store replaces its content.
        if (stored[0] && stored[0].storeId !== storeId) return [added];
        const isKnown = stored.some((item) => item.productId === productId);
        if (!isKnown) return [...stored, added];
        return stored.map((item) => (item.productId === productId ? { ...item, qty: item.qty + qty } : item));
      }),
    removeItem: (productId) => change((stored) => stored.filter((item) => item.productId !== productId)),
    setQty: (productId, qty) =>
      change((stored) => {
        if (!stored.some((item) => item.productId === productId)) return undefined;
        return stored
          .map((item) => (item.productId === productId ? { ...item, qty } : item))
          .filter((item) => item.qty > 0);
      }),
    clear: () =>
      inTurn(async () => {
        await storage.remove(key);
        show(key, []);
      }),
    subtotal,
    deliveryFee: 0,
    total: subtotal,
    count: items.reduce((sum, { qty }) => sum + qty, 0),
  };
  return <CartContext value={cart}>{children}</CartContext>;
}
