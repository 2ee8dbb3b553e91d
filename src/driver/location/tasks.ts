import { defineLocationTask } from '@/platform/locationTasks';
import { DRIVER_AVAILABILITY_TASK_NAME } from './taskNames';

// The entry of the app loads this file before everything else, also when the phone starts the app without a screen.

defineLocationTask(DRIVER_AVAILABILITY_TASK_NAME, async (fixes) => {
  const { reportAvailability } = await import('./availability');
  await reportAvailability(fixes);
});
