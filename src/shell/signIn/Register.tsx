import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls';
import { AuthHero } from './AuthHero';
import { AUTH_COLUMN, AuthScreen } from './AuthScreen';
import { backToLogin } from './backToLogin';

export const Register = () => (
  <AuthScreen>
    <AuthHero title="Create your account" onBack={backToLogin} />
    <View style={[AUTH_COLUMN, styles.form]}>
      <Text tone="muted">The form for a new account will stand here.</Text>
    </View>
  </AuthScreen>
);

const styles = StyleSheet.create({ form: { padding: 24 } });
