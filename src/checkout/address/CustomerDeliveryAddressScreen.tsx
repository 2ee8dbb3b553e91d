import { skipToken } from '@tanstack/react-query';
import { Redirect, useIsFocused, useLocalSearchParams, useNavigation } from 'expo-router';
import { useEffect, useRef } from 'react';
import { ActivityIndicator, type ScrollViewInstance, StyleSheet, View } from 'react-native';
import { GeoField } from '@/accounts/geography/kit/GeoField';
import { useCustomer } from '@/accounts/useCustomer';
import { customerOrdersKey } from '@/business/orders/customerOrderCache';
import { listCustomerOrders } from '@/business/orders/customerOrders.api';
import { isWaitingFor } from '@/business/orders/orderStatus';
import { Text } from '@/ui/controls/Text';
import { premiumAlert, premiumToast } from '@/ui/dialogs/premiumDialog';
import { FieldOrder } from '@/ui/input/fieldOrder';
import { StepRail } from '@/ui/kits/v2/StepRail';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { V2Button } from '@/ui/kits/v2/V2Button';
import { V2Section } from '@/ui/kits/v2/V2Section';
import { localeArrow } from '@/ui/locale/locale';
import { leaveScreen } from '@/ui/openScreen';
import { useIsStillHere } from '@/ui/page/useIsStillHere';
import { FailureNotice } from '@/ui/reads/FailureNotice';
import { useRead } from '@/ui/reads/useRead';
import { font } from '@/ui/theme/fonts';
import { backTo } from '@/ui/workspace/tabHistory';
import { StepPage } from '../StepPage';
import { AddressBook } from './AddressBook';
import { AddressFields } from './AddressFields';
import { useUndeliveredText } from './addressObstacle';
import { CurrentAddress } from './CurrentAddress';
import { useIsChoosingPlace } from './CustomerAddressGeographyPicker';
import { deliveryAddressCopy } from './deliveryAddress.copy';
import { useAddressForm } from './useAddressForm';
import { useCurrentPosition } from './useCurrentPosition';

const MAX_NOTES_LENGTH = 280;

/** Sets the delivery address: chosen from the address book, typed, or filled from the device's position. */
export function CustomerDeliveryAddressScreen() {
  const { orderId } = useLocalSearchParams<{ orderId?: string }>();
  return orderId ? <OrderRevision orderId={orderId} /> : <DeliveryAddress />;
}

/** Opens the order's own edit screen, where the address of a placed order is changed together with its lines. */
function OrderRevision({ orderId }: { orderId: string }) {
  const { palette } = useV2Look();
  return (
    <>
      <ActivityIndicator color={palette.blue} style={styles.screen} />
      <Redirect href={{ pathname: '/(customer)/order-revision/[orderId]', params: { orderId } }} />
    </>
  );
}

function DeliveryAddress() {
  const { language, palette } = useV2Look();
  const copy = deliveryAddressCopy[language];
  const { next, useCurrent, open } = useLocalSearchParams<{ next?: string; useCurrent?: string; open?: string }>();
  /**
   * Whether this is a step of the checkout. The profile and direct requests also open this screen, and it returns to
   * them.
   */
  const isStep = next === 'payment';
  const isFocused = useIsFocused();
  const navigation = useNavigation();
  const isStillHere = useIsStillHere();
  const { customer } = useCustomer();
  const orders = useRead({
    queryKey: customerOrdersKey(customer),
    queryFn: customer && !isStep ? () => listCustomerOrders(customer) : skipToken,
  });

  const address = useAddressForm(open !== undefined);
  const { form, isLoading, isOpen, isSending, change } = address;
  const { notes = '' } = form;
  // Whatever has led here, an address without its area stays incomplete until one is chosen.
  const lacks = open ?? (address.isIncomplete ? 'area' : undefined);
  const undelivered = useUndeliveredText(lacks === undefined ? undefined : form, form.lat != null);
  // Whoever comes because of the area or the position sees it first. The form waits where another saved address may be
  // the quicker way out.
  const isPositionFirst = open === 'position';
  const isFormFirst = open === 'area' || (open !== undefined && address.entries.length < 2);

  const page = useRef<ScrollViewInstance>(null);
  const bookEnds = useRef(0);

  function startNew(onStarted?: () => void) {
    // The empty form stands below the address book or above it, on a small phone out of sight.
    const show = () => page.current?.scrollTo({ y: isFormFirst ? 0 : bookEnds.current });
    address.startNew(() => {
      requestAnimationFrame(show);
      onStarted?.();
    });
  }

  const position = useCurrentPosition({ ...address, startNew });
  const isChoosingPlace = useIsChoosingPlace();
  const isWaiting = isSending || isChoosingPlace || position.isReading;

  const hasAsked = useRef(false);
  useEffect(() => {
    if (useCurrent !== '1' || isLoading || !isFocused || hasAsked.current) return;
    hasAsked.current = true;
    position.ask();
  });

  function goOn() {
    // Returning to a payment screen that is already open keeps the payment method chosen there.
    if (isStep) navigation.dispatch(backTo('payment'));
    else leaveScreen();
  }

  function submit() {
    const missing = missingIn(form);
    if (missing) {
      address.open();
      return premiumAlert(copy.title, copy[missing], undefined, { variant: 'warning' });
    }
    // Saved as it is, the address would only lead back to the notice from which the customer came.
    if (isOpen && address.isUntouched && lacks === undelivered.open) {
      // The field for the area appears once the place has been chosen.
      const advice = form.geography ? undelivered.body : copy.placeRequired;
      // Deliveries may have begun there meanwhile.
      const keep = { text: isStep ? copy.continue : copy.use, style: 'cancel' as const, onPress: goOn };
      return premiumAlert(copy.title, advice, [keep, { text: copy.editAddress }], { variant: 'warning' });
    }
    return address.needsSaving ? address.save(tellSaved) : goOn();
  }

  function tellSaved() {
    // Whoever corrects the address while an order is on its way would think that its driver learns of that.
    const isOrderComing =
      !isStep && orders.data?.some(({ status }) => isWaitingFor(status, 'store', 'operator', 'driver'));
    const message = isOrderComing ? `${copy.savedMessage} ${copy.placedOrders}` : copy.savedMessage;
    // A toast would be gone before that could be read.
    if (!isStillHere()) return isOrderComing ? premiumAlert(copy.title, message) : premiumToast(message);
    premiumAlert(copy.title, message, [{ text: isStep ? copy.continue : copy.saved, onPress: goOn }], {
      variant: 'success',
      icon: 'checkmark-circle-outline',
    });
  }

  const fields = isOpen && <AddressFields form={form} change={change} disabled={isSending} />;
  const current = <CurrentAddress address={address} position={position} disabled={isWaiting} />;

  return (
    <StepPage
      ref={page}
      title={copy.title}
      subtitle={isStep ? copy.step : undefined}
      footer={
        <V2Button
          icon={localeArrow(language)}
          label={isOpen ? copy.saveContinue : isStep ? copy.continue : copy.use}
          disabled={isLoading || isWaiting}
          onPress={submit}
          style={styles.continue}
        />
      }
    >
      {isStep && <StepRail step={2} />}
      <FieldOrder>
        {isPositionFirst && current}
        {isFormFirst && fields}
        {address.entries.length > 0 && (
          <View onLayout={({ nativeEvent: { layout } }) => (bookEnds.current = layout.y + layout.height)}>
            <AddressBook address={address} onAdd={() => startNew()} disabled={isWaiting} />
          </View>
        )}
        {address.isUnread && <FailureNotice title={copy.unread} retry={copy.retry} onRetry={address.readAgain} />}
        {!isPositionFirst && current}
        {!isFormFirst && fields}
        <V2Section>
          <GeoField
            label={copy.instructions}
            placeholder={copy.notes}
            hint={copy.allergy}
            value={notes}
            onChange={(text) => change(() => ({ notes: text }))}
            maxLength={MAX_NOTES_LENGTH}
            multiline
            disabled={isLoading || isSending}
          />
          <Text style={[styles.count, { color: palette.muted }]}>{`${notes.length} / ${MAX_NOTES_LENGTH}`}</Text>
        </V2Section>
      </FieldOrder>
    </StepPage>
  );
}

/** Key of the message about what the address lacks. Many addresses have no house number and no postal code. */
function missingIn(form: ReturnType<typeof useAddressForm>['form']): 'placeRequired' | 'required' | undefined {
  if (!form.savedAddressId && !form.geography) return 'placeRequired';
  return [form.street, form.cityName, form.countryCode].some((value) => value.trim() === '') ? 'required' : undefined;
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  continue: { flex: 1 },
  count: { ...font.regular, marginTop: 6, fontSize: 12, lineHeight: 18, textAlign: 'end', writingDirection: 'ltr' },
});
