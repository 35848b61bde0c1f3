/** In a browser, only the sandbox's payment gateway works. */
export { sandboxGateway as paymentGateway } from './sandbox';
