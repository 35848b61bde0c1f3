import { useRoute } from '@react-navigation/native';
import { act, screen } from '@testing-library/react-native';
import { ScrollView, Text, View } from 'react-native';
import { navigate, navigationRef } from '@/services/navigation/navigation';
import { resetAppAndSandbox } from '../../jest/app';
import { openRoute } from '../../jest/route';
import { CardStrip } from './views/CardStrip';
import { Carousel } from './views/Carousel';
import { useCountdown } from './views/useCountdown';
import { VisibilitySensor } from './views/VisibilitySensor';

const Countdown = () => <Text testID="left">{useCountdown(60)}</Text>;
const cards = ['one', 'two'].map((card) => <Text key={card}>{card}</Text>);

test('a covered page pauses its carousels and countdown, and catches up when it returns', async () => {
  await resetAppAndSandbox();
  jest.useFakeTimers();
  jest.spyOn(View.prototype, 'measureInWindow').mockImplementation((tell) => tell(0, 0, 100, 100));
  const reports: boolean[] = [];
  const Home = () => (
    <VisibilitySensor onChange={(isVisible) => reports.push(isVisible)}>
      <Countdown />
      <Carousel label="Numbers" interval={5000} pages={cards} renderPage={(card) => card} />
      <CardStrip cardWidth={300} interval={5000}>
        {cards}
      </CardStrip>
    </VisibilitySensor>
  );
  await openRoute('UberHome', {}, () => useRoute().name === 'UberHome' && <Home />);
  const lists = screen.UNSAFE_getAllByType(ScrollView).map(({ instance }) => instance.scrollTo);
  /** Lets time pass, and returns what has changed on the page. */
  async function pass(seconds: number) {
    for (const scrollTo of lists) scrollTo.mockClear();
    await act(() => jest.advanceTimersByTimeAsync(1000 * seconds));
    return {
      left: screen.getByTestId('left', { includeHiddenElements: true }).props.children,
      turned: lists.map((scrollTo) => scrollTo.mock.calls.length > 0),
      reports: reports.splice(0),
    };
  }
  expect(await pass(6)).toEqual({ left: 54, turned: [true, true], reports: [true] });
  await act(async () => navigate('/in/en/p/1'));
  expect(await pass(20)).toEqual({ left: 54, turned: [false, false], reports: [false] });
  await act(async () => navigationRef.goBack());
  expect(await pass(0)).toEqual({ left: 34, turned: [false, false], reports: [] });
  expect(await pass(6)).toEqual({ left: 28, turned: [true, true], reports: [true] });
  jest.useRealTimers();
});
