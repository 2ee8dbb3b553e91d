import { createContext, type PropsWithChildren, use, useEffect, useState } from 'react';
import { useWindowDimensions } from 'react-native';
import { useAuth } from '@/core/auth/AuthProvider';
import { storage } from '@/platform/storage';

/** Window widths from which the merchant workspace uses its tablet layout and its large layout. */
const MERCHANT_TABLET_BREAKPOINT = 768;
const MERCHANT_LARGE_BREAKPOINT = 1180;
/** Height below which a tablet needs its room for the page, such as one of 1024 × 600 between Android's bars. */
const MERCHANT_LOW_TABLET = 640;
/** Window widths up to which screens use their compact layouts. */
const MERCHANT_COMPACT_BREAKPOINT = 390;
const MERCHANT_EXTRA_COMPACT_BREAKPOINT = 360;

function merchantSidebarWidth(width: number): number {
  return width >= MERCHANT_LARGE_BREAKPOINT ? 264 : 228;
}

type Sidebar = { expanded: boolean; toggle: () => void };

const SidebarContext = createContext<Sidebar>({ expanded: false, toggle: () => undefined });

/** Whether the tablet's sidebar is open, and a function to toggle it. */
export function useMerchantWorkspace(): Sidebar {
  return use(SidebarContext);
}

type Choice = { key: string; expanded: boolean };

/** Remembers for each user whether the sidebar is open. Without a choice, it is open on large windows. */
export function MerchantWorkspaceProvider({ children }: PropsWithChildren) {
  const { user } = useAuth();
  const { width } = useWindowDimensions();
  const key = `@nolto_sy_sidebar:${user?.id || 'guest'}`;
  const [choice, setChoice] = useState<Choice>();
  const expanded = choice?.key === key ? choice.expanded : width >= MERCHANT_LARGE_BREAKPOINT;

  useEffect(() => {
    let isOver = false;
    const readChoice = async () => {
      const stored = await storage.read(key);
      if (isOver || (stored !== 'true' && stored !== 'false')) return;
      // A press while the stored choice was being read takes precedence over it.
      setChoice((known) => (known?.key === key ? known : { key, expanded: stored === 'true' }));
    };
    void readChoice().catch(() => undefined);
    return () => {
      isOver = true;
    };
  }, [key]);

  const toggle = () => {
    setChoice({ key, expanded: !expanded });
    void storage.write(key, String(!expanded)).catch(() => undefined);
  };

  return <SidebarContext value={{ expanded, toggle }}>{children}</SidebarContext>;
}

/** Size of the window and the layout that follows from it for merchant screens. */
export function useMerchantResponsive() {
  const { width, height } = useWindowDimensions();
  const { expanded } = useMerchantWorkspace();
  const isTablet = width >= MERCHANT_TABLET_BREAKPOINT;
  const isLarge = width >= MERCHANT_LARGE_BREAKPOINT;
  const sidebarWidth = isTablet && expanded ? merchantSidebarWidth(width) : 0;
  return {
    width,
    height,
    sidebarWidth,
    contentWidth: Math.max(0, width - sidebarWidth),
    isTablet,
    isLarge,
    isLandscape: width > height,
    isLowTablet: isTablet && height < MERCHANT_LOW_TABLET,
    isCompact: width <= MERCHANT_COMPACT_BREAKPOINT,
    isExtraCompact: width <= MERCHANT_EXTRA_COMPACT_BREAKPOINT,
    dashboardColumns: isLarge ? 4 : 2,
    catalogColumns: isLarge ? 3 : isTablet ? 2 : 1,
  };
}
