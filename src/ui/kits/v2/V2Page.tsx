/*
 * Lays out a page of this kit by handing `Page` the kit's background and a `MobileV2Header` as its
 * bar. The props split in two: those for the header are taken out, and the rest go on to `Page`.
 */
import type { ComponentProps } from 'react';
import { Page } from '../../page/Page';
import { MobileV2Header } from './MobileV2Header';
import { useV2Look } from './useV2Look';

type V2PageProps = ComponentProps<typeof Page> &
  Pick<ComponentProps<typeof MobileV2Header>, 'hideBack' | 'notificationRoute' | 'right'> & { title: string };

/** A page below the header of this kit, which stays visible while the page scrolls. */
export function V2Page({ title, subtitle, onBack, hideBack, notificationRoute, right, ...page }: V2PageProps) {
  // The background and the bar are set after the spread, so they win over the same props from a
  // caller.
  const { palette } = useV2Look();
  return (
    <Page
      {...page}
      background={palette.background}
      bar={
        <MobileV2Header
          title={title}
          subtitle={subtitle}
          onBack={onBack}
          hideBack={hideBack}
          notificationRoute={notificationRoute}
          right={right}
        />
      }
    />
  );
}
