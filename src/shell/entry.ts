import '@/core/quickSchemas';
import '@/driver/location/tasks';
import 'expo-router/entry';
