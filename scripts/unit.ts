// Runs the unit and screen tests: `npm run unit` all, `npm run unit money` those with "money" in the path of their file.

import 'jest/bin/jest';
