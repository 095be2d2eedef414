import { StyleSheet, View } from 'react-native';
import type { ConstellationDetail, OnboardingAnswers } from '@/core/constellationRecords';
import { hexA, plural } from '@/rules';
import { Text } from '@/ui/controls';
import { Caps } from '@/ui/night/Caps';
import { Card } from '@/ui/night/Card';
import { N } from '@/ui/night/palette';
import { StepTitle } from '../welcome/StepTitle';
import { countMore, givenBy } from './onboarding';

/** So many nebulas are named. */
const NAMED = 12;

type Props = { c: ConstellationDetail; answers: OnboardingAnswers };

/** What a constellation looks like with my answers. */
export function AllSet({ c, answers }: Props) {
  const given = givenBy(c, answers);
  const nebulas = c.nebulas.filter(({ kind }) => kind !== 'voice');
  const more = countMore(c);
  return (
    <>
      <View style={styles.head}>
        <Caps>ALL SET</Caps>
        <StepTitle text={`Your ${c.name}`} />
      </View>
      {given.length > 0 && (
        <View style={styles.given}>
          <Text size={14} tone="muted">
            From your answers:
          </Text>
          {given.map((name) => (
            <View key={name} style={styles.pill}>
              <Text size={13} weight="bold" style={{ color: N.violetText }}>
                {name}
              </Text>
            </View>
          ))}
        </View>
      )}
      {nebulas.length > 0 && (
        <Card style={styles.nebulas}>
          {nebulas.slice(0, NAMED).map(({ id, name }) => (
            <Text key={id} size={15}>
              <Text size={15} style={{ color: N.violet }}>
                {'✦  '}
              </Text>
              {name}
            </Text>
          ))}
        </Card>
      )}
      <Text size={14} tone="muted">
        {plural(nebulas.length, 'nebula')}
        {more > 0 && ` · ${more} more you can open any time`}
      </Text>
    </>
  );
}

const styles = StyleSheet.create({
  head: { gap: 6, paddingTop: 10 },
  given: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  pill: {
    maxWidth: '100%',
    paddingHorizontal: 12,
    paddingVertical: 5,
    borderRadius: 15,
    backgroundColor: hexA(N.violet, 0.18),
  },
  nebulas: { padding: 16, gap: 10 },
});
