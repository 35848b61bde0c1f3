// For what hangs: every step in a page has a limit of its own.
jest.setTimeout(600_000);
