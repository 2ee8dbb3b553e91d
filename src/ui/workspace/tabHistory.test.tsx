/*
 * Runs `keepEveryVisit` and `backTo` inside a real router and checks where "back" leads. Each case
 * opens paths one after another, may then dispatch `backTo('cart')` and may then replace the
 * current screen. After that it goes back until nothing is left and compares the places passed
 * with the expected list.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { router, useNavigation } from 'expo-router';
import { Tabs } from 'expo-router/js-tabs';
import { renderRouter } from 'expo-router/testing-library';
import { Text } from 'react-native';
import { backTo, keepEveryVisit } from './tabHistory';

/**
 * All stores share one route, so `/store/a` and `/store/b` are visits to the same tab that differ
 * only in their parameters.
 */
const routes = ['index', 'cart', 'checkout', 'explore', 'store/[storeId]'];

function Layout() {
  return (
    <Tabs backBehavior="fullHistory" UNSTABLE_router={keepEveryVisit}>
      {routes.map((name) => (
        <Tabs.Screen key={name} name={name} />
      ))}
    </Tabs>
  );
}

/**
 * Stands in for every route, so the action can be dispatched from whichever screen a case ends on.
 */
function Place() {
  const navigation = useNavigation();
  return <Text onPress={() => navigation.dispatch(backTo('cart'))}>back to the cart</Text>;
}

/**
 * `leadsBackToCart` takes effect before `gaveWayTo`, and both after `opened`. `back` lists the
 * nearest place first and leaves out the screen where going back starts.
 */
type Way = {
  way: string;
  start?: string;
  opened: string[];
  leadsBackToCart?: boolean;
  gaveWayTo?: string;
  back: string[];
};

test.each<Way>([
  { way: 'from store to store', opened: ['/store/a', '/store/b'], back: ['/store/a', '/'] },
  { way: 'from a store that a link had opened', start: '/store/a', opened: ['/store/b'], back: ['/store/a'] },
  { way: 'from a store opened twice', opened: ['/store/a', '/store/a'], back: ['/'] },
  {
    way: 'from the cart to a search, with its words',
    opened: ['/explore?q=pizza', '/store/a', '/explore?q=tea', '/cart'],
    back: ['/explore?q=tea', '/store/a', '/explore?q=pizza', '/'],
  },
  { way: 'past a finished checkout', opened: ['/cart', '/checkout'], gaveWayTo: '/store/a', back: ['/cart', '/'] },
  { way: 'past a checkout that led back to the cart', opened: ['/cart', '/checkout'], gaveWayTo: '/cart', back: ['/'] },
  {
    way: 'from the cart that a checkout led back to',
    opened: ['/cart', '/checkout'],
    leadsBackToCart: true,
    back: ['/'],
  },
  {
    way: 'past everything since the first cart',
    opened: ['/store/a', '/cart', '/checkout', '/cart', '/checkout'],
    leadsBackToCart: true,
    gaveWayTo: '/explore',
    back: ['/store/a', '/'],
  },
  {
    way: 'from a cart where they had not been before',
    opened: ['/checkout'],
    leadsBackToCart: true,
    back: ['/checkout', '/'],
  },
])(
  'back leads to where the person came from: $way',
  async ({ start = '/', opened, leadsBackToCart, gaveWayTo, back }) => {
    const screens = Object.fromEntries(routes.map((name) => [name, Place]));
    const app = await renderRouter({ _layout: Layout, ...screens }, { initialUrl: start });
    // Each push has its own `act`, so the next one builds on a settled history.
    for (const path of opened) await act(async () => router.push(path));
    if (leadsBackToCart) await fireEvent.press(screen.getByText('back to the cart'));
    if (gaveWayTo) await act(async () => router.replace(gaveWayTo));

    const places: string[] = [];
    // Going on to the end also catches a visit too many. With the long cart case, `backTo` cuts
    // six visits to `/`, `/store/a`, `/cart`; `/explore` replaces the last, which leaves two steps
    // back.
    while (router.canGoBack()) {
      await act(async () => router.back());
      places.push(app.getPathnameWithParams());
    }
    expect(places).toEqual(back);
  },
);
