// Ends a journey that hangs. Each step in a page has its own, shorter timeout.
jest.setTimeout(600_000);
