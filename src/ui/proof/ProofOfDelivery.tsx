/*
 * Draws a tile for the photo and one for the signature of an order, below a line with the driver
 * and the time. The addresses are first turned into a list of items, and with an empty list
 * nothing is drawn. Pressing a picture or its caption puts that item into state, which opens it in
 * a modal layer, and closing clears the state again.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { asRecord, optionalString } from '@/core/coercion';
import { Text } from '../controls/Text';
import { useV2Look } from '../kits/v2/useV2Look';
import { V2Section } from '../kits/v2/V2Section';
import { formatDate } from '../locale/formatDate';
import { inOwnDirection } from '../locale/locale';
import { borderRadius, spacing } from '../theme/commerceTokens';
import { font } from '../theme/fonts';
import { ActionPressable } from '../widgets/ActionPressable';
import { ModalLayer } from '../widgets/ModalLayer';
import { ExpandedProof } from './ExpandedProof';
import { ProofImage } from './ProofImage';
import { proofCopy } from './proof.copy';

/**
 * Only the id is required. The driver and the time may each come in two fields, of which the first
 * that is set wins.
 */
type ProvenOrder = {
  id: string;
  deliveryPhotoUrl?: string;
  signatureUrl?: string;
  deliveredByDriverAt?: string;
  deliveredAt?: string;
  driverName?: string;
  driverSnapshot?: unknown;
};

type ProofItem = { uri: string; label: string; cacheKey: string };

/** The photo and the signature that the driver recorded at the door. Draws nothing for an order without them. */
export function ProofOfDelivery({ order }: { order: ProvenOrder }) {
  const { language, palette } = useV2Look();
  const copy = proofCopy[language];
  // The item shown full screen, or undefined while the layer is closed.
  const [open, setOpen] = useState<ProofItem>();

  // Leaves out a missing or empty address. For order 7, `/a.png?s=1` and `/a.png?s=2` both give
  // the name `7 Delivery photo /a.png`.
  const items = [
    { uri: order.deliveryPhotoUrl, label: copy.photo },
    { uri: order.signatureUrl, label: copy.signature },
  ].flatMap(({ uri, label }): ProofItem[] =>
    // Each read may sign the address anew, and the picture is loaded only once all the same. The label is part of the
    // name, as the two addresses may differ only behind the question mark.
    uri ? [{ uri, label, cacheKey: `${order.id} ${label} ${uri.split('?')[0]}` }] : [],
  );
  // Has to stay below the hooks, as React needs the same hooks on each draw.
  if (items.length === 0) return null;

  // The snapshot has no known shape, so it is coerced before its name is read.
  const driver = order.driverName ?? optionalString(asRecord(order.driverSnapshot).name);
  const time = formatDate(order.deliveredByDriverAt ?? order.deliveredAt, 'dateAndTime', language);
  // Drops whichever part is missing, so the dot stands only between two parts. With neither, the
  // text is empty and the line is not drawn.
  const details = [driver, time && inOwnDirection(time)].filter(Boolean).join(' · ');
  const close = () => setOpen(undefined);

  // `ExpandedProof` exists only while an item is open, so each opening starts at the original
  // size.
  return (
    <V2Section
      title={copy.title}
      subtitle={copy.recorded}
      action={<Ionicons name="shield-checkmark" size={28} color={palette.green} />}
      style={styles.card}
    >
      {details !== '' && <Text style={[styles.line, { color: palette.muted }]}>{details}</Text>}
      {items.map((item) => (
        <View key={item.label} style={[styles.tile, { borderColor: palette.border }]}>
          <ProofImage {...item} onOpen={() => setOpen(item)} />
          <ActionPressable label={`${item.label} · ${copy.open}`} onPress={() => setOpen(item)} style={styles.caption}>
            <Text style={[styles.name, { color: palette.text }]}>{item.label}</Text>
            <Ionicons name="expand" size={20} color={palette.blue} />
          </ActionPressable>
        </View>
      ))}
      <ModalLayer visible={open !== undefined} animationType="fade" language={language} onRequestClose={close}>
        {open && <ExpandedProof key={open.uri} {...open} close={close} />}
      </ModalLayer>
    </V2Section>
  );
}

/**
 * The tile hides its overflow, so that the picture does not stick out at the rounded corners.
 */
const styles = StyleSheet.create({
  card: { gap: spacing.md },
  line: { ...font.regular, fontSize: 13, lineHeight: 21 },
  tile: { overflow: 'hidden', borderWidth: 1, borderRadius: borderRadius.lg },
  caption: { flexDirection: 'row', alignItems: 'center', gap: spacing.md, paddingHorizontal: spacing.lg },
  name: { ...font.semibold, flex: 1, fontSize: 14, lineHeight: 23 },
});
