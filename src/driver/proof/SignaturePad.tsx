/*
 * Collects finger strokes on a white surface and turns that surface into an image file for the
 * caller. Touches become changes to the signature, which go up through `onDraw` and come back down
 * as the `signature` prop to be drawn as SVG paths. The pad and the paper share one ref to the
 * drawing view, because confirming captures exactly that view. The stroke arithmetic is in
 * `signature.ts`; here it is tied to touch events and layout.
 */
import { type ComponentRef, type RefObject, useRef, useState } from 'react';
import { type GestureResponderEvent, StyleSheet, View } from 'react-native';
import Svg, { Path } from 'react-native-svg';
import { captureDrawing, drawingGround } from '@/platform/drawing';
import { Button } from '@/ui/controls/Button';
import { Sheet } from '@/ui/controls/Sheet';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { errorText } from '@/ui/dialogs/safeMessage';
import { useI18n } from '@/ui/language/I18nProvider';
import { leftToRight } from '@/ui/locale/locale';
import { buttonRow, inButtonRow } from '@/ui/widgets/buttonRow';
import { driverPortalLabel } from '../driver.copy';
import { deliveryProofCopy } from './deliveryProof.copy';
import {
  beginStroke,
  continueStroke,
  endStroke,
  isSigned,
  noSignature,
  onPaper,
  pathFrom,
  type Signature,
} from './signature';

type SignaturePadProps = {
  visible: boolean;
  signature: Signature;
  /**
   * Takes a function of the last signature, not a finished value. Two moves may arrive before the
   * next render: from 5 points they then lead to 7, whereas values built from the same old prop
   * would lose one.
   */
  onDraw: (change: (signature: Signature) => Signature) => void;
  onCancel: () => void;
  /** Receives the address of the picture of the signature. */
  onConfirm: (uri: string) => void;
};

/**
 * The customer signs with a finger, in a sheet that does not scroll: a page would take quick strokes for its own. The
 * caller holds the strokes, so that they are kept when the pad closes.
 */
export function SignaturePad({ visible, signature, onDraw, onCancel, onConfirm }: SignaturePadProps) {
  const { language } = useI18n();
  const ground = useRef<ComponentRef<typeof View>>(null);
  const copy = deliveryProofCopy[language];

  // Hands over the picture only after the capture has succeeded. If it fails, the strokes stay and
  // the pad remains open, so confirming can be tried again.
  async function captureSignature(): Promise<void> {
    // At least one finished stroke and eight points in total are needed: two strokes of four
    // points pass, a single one of seven does not.
    if (!isSigned(signature)) return premiumAlert(copy.proof, copy.emptySignature);
    try {
      onConfirm(await captureDrawing(ground));
    } catch (error) {
      const reason = errorText(error, language);
      premiumAlert(copy.proof, reason ?? driverPortalLabel(language, 'submitFailed'), undefined, { variant: 'error' });
    }
  }

  const third = inButtonRow(3);
  // Clearing also forgets the paper size, which the next stroke records again. Cancelling leaves
  // the strokes alone.
  const buttons = (
    <View style={buttonRow}>
      <Button kind="secondary" label={copy.clear} onPress={() => onDraw(() => noSignature)} style={third} />
      <Button kind="secondary" label={copy.cancel} onPress={onCancel} style={third} />
      <Button label={copy.confirmSignature} onPress={captureSignature} style={third} />
    </View>
  );
  return (
    <Sheet visible={visible} title={copy.signature} place="middle" ownScroll footer={buttons} onClose={onCancel}>
      <SignaturePaper ref={ground} label={copy.signature} signature={signature} onDraw={onDraw} />
    </Sheet>
  );
}

type SignaturePaperProps = Pick<SignaturePadProps, 'signature' | 'onDraw'> & {
  ref: RefObject<ComponentRef<typeof View> | null>;
  label: string;
};

/**
 * The surface to sign on. It is white and runs from left to right in every theme and language, like the picture of it.
 */
function SignaturePaper({ ref, label, signature, onDraw }: SignaturePaperProps) {
  // Starts with the size the strokes were drawn on, so they appear unscaled until `onLayout`
  // reports the real size.
  const [paper, setPaper] = useState(signature.paper);
  // Fits the strokes to the present paper for display only; the caller's signature is unchanged.
  // Ink from x 108 to 292 on a paper 400 wide takes up 100 to 300 with its margins. On one 160
  // wide it is scaled by 0.8, if the height allows, and runs from 6.4 to 153.6.
  const { strokes, current } = onPaper(signature, paper);
  // These positions are relative to the touched element. The SVG ignores touches, so that element
  // is the paper itself.
  const at = ({ nativeEvent }: GestureResponderEvent) => ({ x: nativeEvent.locationX, y: nativeEvent.locationY });
  // Serves release and termination alike, so an interrupted stroke is finished too and does not
  // stay current.
  const end = () => onDraw(endStroke);
  return (
    <View
      ref={ref}
      collapsable={false}
      testID="signature"
      aria-label={label}
      style={[styles.ground, leftToRight, drawingGround]}
      onLayout={({ nativeEvent }) => setPaper(nativeEvent.layout)}
      onStartShouldSetResponder={() => true}
      onMoveShouldSetResponder={() => true}
      onResponderGrant={(event) => {
        // Read before `onDraw`, because the function passed to it may run after the event is over.
        const point = at(event);
        // Beginning a stroke moves the older ones onto the present paper, so old and new points
        // share one scale.
        onDraw((last) => beginStroke(last, point, paper));
      }}
      onResponderMove={(event) => {
        const point = at(event);
        onDraw((last) => continueStroke(last, point));
      }}
      onResponderTerminationRequest={() => false}
      onResponderRelease={end}
      onResponderTerminate={end}
    >
      <Svg width="100%" height="100%" pointerEvents="none">
        <Ink strokes={strokes} />
        <Ink strokes={[current]} />
      </Svg>
    </View>
  );
}

/**
 * Joins the strokes into one path. Each begins with its own `M`, which lifts the pen: points (1,
 * 2) and (3, 4) give `M 1.0 2.0 L 3.0 4.0`.
 */
function Ink({ strokes }: Pick<Signature, 'strokes'>) {
  return (
    <Path
      d={strokes.map(pathFrom).join(' ')}
      stroke="#101828"
      strokeWidth={3.2}
      fill="none"
      strokeLinecap="round"
      strokeLinejoin="round"
    />
  );
}

/**
 * The paper may shrink below its height of 240 in a low sheet; the strokes then follow the size
 * that `onLayout` reports.
 */
const styles = StyleSheet.create({
  ground: {
    flexShrink: 1,
    height: 240,
    margin: 16,
    overflow: 'hidden',
    borderWidth: 1,
    borderColor: '#D0D5DD',
    borderRadius: 18,
    backgroundColor: '#FFFFFF',
  },
});
