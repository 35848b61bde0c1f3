/** What the played services remember. A reset makes it anew, the same every time. */

export interface World {
  /** Tokens that the services still take, with the shopper each stands for ("" for a guest). */
  tokens: Map<string, string>;
  issued: number;
  lastSupportedBuild: string;
}

const fresh = (): World => ({ tokens: new Map(), issued: 0, lastSupportedBuild: '1' });

/** Known states to start from; each says what differs from a fresh day. */
const scenarios = {
  default: () => undefined,
  /** Every phone in use is too old for the services. */
  upgrade: (world) => {
    world.lastSupportedBuild = '1000000';
  },
} satisfies Record<string, (world: World) => void>;

export let world = fresh();

export const scenarioNames = Object.keys(scenarios);

export function resetWorld(scenario = 'default') {
  world = fresh();
  (scenarios as Record<string, (world: World) => void>)[scenario]?.(world);
}
