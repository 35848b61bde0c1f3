/** The payment step of the checkout. */
import { type ReactNode, useRef } from 'react';
import { ScrollView } from 'react-native';

interface Props {
  /** What is being paid for. `showEnd` brings it into view once it has unfolded. */
  summary: (showEnd: () => void) => ReactNode;
}

export function MobilePaymentContainer({ summary }: Props) {
  const page = useRef<ScrollView>(null);
  const showEnd = () => setTimeout(() => page.current?.scrollToEnd({ animated: true }), 100);
  return (
    <ScrollView ref={page} showsVerticalScrollIndicator={false}>
      {summary(showEnd)}
    </ScrollView>
  );
}
