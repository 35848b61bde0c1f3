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

const Countdown = () => <Text testID="countdown">{useCountdown(60)}</Text>;
const cards = ['one', 'two'].map((card) => <Text key={card}>{card}</Text>);

test('while another page covers a page, its carousels and its countdown are paused', async () => {
  await resetAppAndSandbox();
  jest.useFakeTimers();
  jest
    .spyOn(View.prototype, 'measureInWindow')
    .mockImplementation((onMeasured) => onMeasured(0, 0, 100, 100));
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
  const scrollFunctions = screen.UNSAFE_getAllByType(ScrollView).map(({ instance }) => instance.scrollTo);
  /** Lets time pass. Returns the seconds left, which lists have scrolled, and the reported changes of visibility. */
  async function advanceTime(seconds: number) {
    for (const scrollTo of scrollFunctions) scrollTo.mockClear();
    await act(() => jest.advanceTimersByTimeAsync(1000 * seconds));
    return {
      secondsLeft: screen.getByTestId('countdown', { includeHiddenElements: true }).props.children,
      haveScrolled: scrollFunctions.map((scrollTo) => scrollTo.mock.calls.length > 0),
      reports: reports.splice(0),
    };
  }
  expect(await advanceTime(6)).toEqual({ secondsLeft: 54, haveScrolled: [true, true], reports: [true] });
  await act(async () => navigate('/in/en/p/1'));
  expect(await advanceTime(20)).toEqual({ secondsLeft: 54, haveScrolled: [false, false], reports: [false] });
  await act(async () => navigationRef.goBack());
  expect(await advanceTime(0)).toEqual({ secondsLeft: 34, haveScrolled: [false, false], reports: [] });
  expect(await advanceTime(6)).toEqual({ secondsLeft: 28, haveScrolled: [true, true], reports: [true] });
  jest.useRealTimers();
});
