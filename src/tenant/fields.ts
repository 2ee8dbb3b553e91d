import { z } from 'zod';
import { optionalString } from '@/core/coercion';

// The console shows a record also when the server leaves out a detail of it.

export const optionalText = z.unknown().optional().transform(optionalString);
export const flag = z.boolean().catch(false);
