import { fireEvent, screen } from '@testing-library/react-native';
import { DepartmentSheetForPage } from '@/features/home/screens/DepartmentSheetForPage';
import { getReceivedRequests, resetAppAndSandbox, simulateFault } from '../../../jest/app';
import { getAccessibleNames, openRoute } from '../../../jest/route';

jest.mock('build:concept', () => ({ BUILD_CONCEPT: 'nesterra' }));

beforeEach(resetAppAndSandbox);

test("the header of Nesterra's product page has no title, but a logo and a department button", async () => {
  await openRoute('Product', { path: '/in/en/p/1' });
  expect(getAccessibleNames('header')).toEqual([]);
  expect(getAccessibleNames('button')).toEqual([
    'header back btn icon',
    'left header logo',
    'Search',
    'right header department cta',
    'Basket',
  ]);
});

test("if the departments couldn't be loaded, the next tap on their button loads them again", async () => {
  await simulateFault({ match: 'getDepartment', status: 500 });
  await openRoute('Product', {}, () => <DepartmentSheetForPage page="Product" />);
  const open = () => fireEvent.press(screen.getByRole('button', { name: 'right header department cta' }));
  const close = () => fireEvent.press(screen.getByRole('button', { name: 'Close' }));
  open();
  await screen.findByText(/^Oops!/);
  close();
  open();
  await screen.findByRole('button', { name: 'Living Room' });
  close();
  open();
  screen.getByRole('button', { name: 'Living Room' });
  expect(await getReceivedRequests('getDepartment')).toHaveLength(2);
});
