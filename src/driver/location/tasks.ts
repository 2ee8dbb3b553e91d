import { defineLocationTask } from '@/platform/locationTasks';
import { DRIVER_AVAILABILITY_TASK_NAME, DRIVER_LOCATION_TASK_NAME } from './taskNames';

// The entry of the app loads this file before everything else, also when the phone starts the app without a screen. The
// code of the tasks is loaded with the first positions.

async function recallTime(): Promise<void> {
  const { recallServerTime } = await import('@/core/serverClock');
  await recallServerTime();
}

defineLocationTask(DRIVER_LOCATION_TASK_NAME, async (fixes) => {
  await recallTime();
  // After the phone's clock was set, the answer to this report corrects the estimate of the server's time. Otherwise
  // the customer's map could get a position from the future, and the server would refuse the next ones as older.
  const { reportAvailabilityMeanwhile } = await import('./availability');
  await reportAvailabilityMeanwhile(fixes);
  const { handleBackgroundLocations } = await import('./sharingTask');
  await handleBackgroundLocations(fixes);
});

defineLocationTask(DRIVER_AVAILABILITY_TASK_NAME, async (fixes) => {
  await recallTime();
  const { reportAvailability } = await import('./availability');
  await reportAvailability(fixes);
  const { shareMeanwhile } = await import('./sharingTask');
  await shareMeanwhile(fixes);
});
