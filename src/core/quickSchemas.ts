// By default, zod writes a function for each schema at its first use, and the phone's engine takes long to compile it.
// This is where zod looks for its settings. Importing it to set them would load it at every start.
Object.assign(globalThis, { __zod_globalConfig: { jitless: true } });
