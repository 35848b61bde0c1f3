/** A browser has no payment SDKs. Only a sandbox build runs there. */
export { sandboxGateway as paymentGateway } from './sandbox';
