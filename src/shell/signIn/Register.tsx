/*
 * Signs up a new account on one scrolling form. Pressing the button checks the form on the phone
 * and then registers it; problems from either step land in found, together with the form they
 * belong to. Each render hands that form and the current one to stillWrong, which gives the
 * messages to show, while an effect on found brings the user to the first problem. Once the
 * account exists, the photo is uploaded in a step of its own.
 */
import { useLocalSearchParams } from 'expo-router';
import { useEffect, useRef, useState } from 'react';
import { Platform, type ScrollView, StyleSheet, type TextInput, View } from 'react-native';
import { api } from '@/core/api';
import { register, type SignupMode, signupMode } from '@/core/api/auth';
import { APP_SETTINGS } from '@/core/config';
import { isSame } from '@/core/keepSame';
import { refreshMe } from '@/core/stores/account';
import { useInviter } from '@/friends/useInviter';
import { hasTouchScreen } from '@/platform/touchScreen';
import { DISPLAY_NAME_MAX, USERNAME_MAX } from '@/rules';
import { Button, Field, Notice, Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { chooseProfilePhoto } from '@/ui/photos/chooseProfilePhoto';
import type { PickedPhoto } from '@/ui/photos/pickPhotos';
import { useTheme } from '@/ui/theme';
import { useAskToLeave } from '@/ui/useAskToLeave';
import { useBusy } from '@/ui/useBusy';
import { AuthHero } from './AuthHero';
import { AUTH_COLUMN, AuthScreen } from './AuthScreen';
import { BirthdayField } from './BirthdayField';
import { backToLogin } from './backToLogin';
import { REGISTER_HEAD } from './heads';
import { InviterNotice } from './InviterNotice';
import { PasswordStrength } from './PasswordStrength';
import { PhotoButton } from './PhotoButton';
import { emptyForm, type Problems, problemsOf, type SignUpForm, stillWrong } from './signUpForm';
import { TermsCheckbox } from './TermsCheckbox';
import { type UsernameCheck, useUsernameCheck } from './useUsernameCheck';

/**
 * In the order in which the form shows them, so that the first match is the topmost problem. These
 * are the keys of the problems, and acceptTerms differs there from the form's own acceptsTerms.
 */
const FIELDS = [
  'email',
  'username',
  'displayName',
  'password',
  'birthday',
  'inviteCode',
  'acceptTerms',
] as const;

/**
 * The notices stand at the top of the form, where somebody further down wouldn't see them.
 */
const toTop = (screen: ScrollView | null) => screen?.scrollTo({ y: 0, animated: true });

/** What stands above a text field in its form: its label, and some room. */
const ABOVE = 56;

/** Coming into use, a field is only scrolled to the edge, without its label. One that is in use already stays away. */
function showField(field: TextInput | null | undefined, form: View | null, screen: ScrollView | null) {
  // measure gives the form's top within the scrolled content, and measureLayout the field's top
  // within the form. With 200 and 300 the screen goes to 200 + 300 - 56 = 444, just above the
  // label. A field that isn't mounted is skipped.
  field?.focus();
  form?.measure((_x, top) =>
    field?.measureLayout(form, (_x, y) => screen?.scrollTo({ y: top + y - ABOVE, animated: true })),
  );
}

export function Register() {
  const { friend } = useLocalSearchParams<{ friend?: string }>();
  const inviter = useInviter(friend);
  // Open until signupMode answers, so that the form can be filled in at once.
  const [mode, setMode] = useState<SignupMode>('open');
  const [form, setForm] = useState(emptyForm);
  const [photo, setPhoto] = useState<PickedPhoto | null>(null);
  // Each submit sets a new object, even when the problems are the same. That makes the effect
  // below run again, so a second press scrolls to the problem again.
  const [found, setFound] = useState({ problems: {} as Problems, of: form });
  const problems = stillWrong(found.problems, found.of, form);
  const [needsCamera, setNeedsCamera] = useState(false);
  // Follows the typing: a taken name shows its message before any submit, and an available one
  // marks the field as good. Whitespace is removed on the way in, so "an na" reaches the check as
  // "anna".
  const usernameCheck = useUsernameCheck(form.username);
  const { busy, run } = useBusy();
  // A photo alone counts as begun, since it isn't part of the form.
  const isBegun = photo !== null || !isSame(form, emptyForm);
  const leave = useAskToLeave(isBegun, backToLogin);
  const screen = useRef<ScrollView>(null);
  const column = useRef<View>(null);
  /** Those that one types into. */
  const fields = useRef<Partial<Record<(typeof FIELDS)[number], TextInput | null>>>({});

  // Asked once, when the screen mounts. A closed mode shows a notice and disables the button; an
  // invite mode adds the field for the code.
  useEffect(() => {
    signupMode().then(setMode);
  }, []);

  useEffect(() => {
    // Looks at found and not at the filtered problems, so it moves the screen after a submit or an
    // answer and not while somebody types. A message for the whole form counts only when no field
    // has one.
    const first = FIELDS.find((field) => found.problems[field]);
    // The birthday and the terms stand beside the button, so whoever presses it sees them.
    if (first) showField(fields.current[first], column.current, screen.current);
    else if (found.problems.form) toTop(screen.current);
  }, [found]);

  // Builds on the latest form, not on the one of this render, so that two changes in a row don't
  // undo each other.
  const change = (part: Partial<SignUpForm>) => setForm((form) => ({ ...form, ...part }));

  async function choosePhoto() {
    // The answer is a photo, 'remove', 'denied' or nothing; with nothing, the photo stays as it
    // was.
    const chosen = await chooseProfilePhoto(photo !== null);
    if (chosen === 'remove') setPhoto(null);
    else if (chosen === 'denied') {
      // This notice takes the place of the form's message until the next submit clears it.
      setNeedsCamera(true);
      toTop(screen.current);
    } else if (chosen) setPhoto(chosen);
  }

  async function submit() {
    // Worked out afresh from the current form; the problems of the render are those of an earlier
    // submit. The last argument says whether an invite code is called for.
    const problems = problemsOf(form, usernameCheck, mode === 'invite');
    // Set even when nothing is wrong, which clears the messages of the last attempt before the
    // request goes out.
    setFound({ problems, of: form });
    setNeedsCamera(false);
    if (Object.keys(problems).length > 0) return;
    await run(async () => {
      // The password goes out untrimmed, just as the login sends it. acceptTerms is sent as a
      // plain true, so problemsOf has to stop a form whose box isn't ticked.
      const result = await register({
        email: form.email.trim(),
        username: form.username.trim(),
        displayName: form.displayName.trim(),
        password: form.password,
        birthday: form.birthday,
        acceptTerms: true,
        inviteCode: mode === 'invite' ? form.inviteCode.trim() : undefined,
        friendLink: inviter.code,
      });
      if (!result.ok) {
        // The field may be missing because the mode couldn't be asked for.
        if (result.fields.inviteCode) setMode('invite');
        // This is the form that was sent, not what has been typed since, so stillWrong can compare
        // the two. A mode set just above lands in the same render, so the new invite field is
        // mounted before the effect looks for it.
        setFound({ problems: { form: result.message, ...result.fields }, of: form });
        return;
      }
      // The session has begun, and the app shows its screens. The photo follows; without it the account is complete.
      if (photo && (await api.setAvatar(photo)).ok) await refreshMe();
    });
  }

  return (
    <AuthScreen ref={screen}>
      <AuthHero {...REGISTER_HEAD} onBack={leave} />
      <View ref={column} style={[AUTH_COLUMN, styles.form]}>
        <InviterNotice inviter={inviter} />
        {mode === 'closed' && <Notice>Quivel isn't taking new sign-ups right now.</Notice>}
        {needsCamera ? (
          <Notice>{`Quivel needs camera access to take a photo. You can allow it in ${APP_SETTINGS}.`}</Notice>
        ) : (
          problems.form && <Notice>{problems.form}</Notice>
        )}
        <Field
          ref={(field) => {
            // Each text field puts itself under its key, where the field before it finds it for
            // the "next" key and the effect finds it for a problem.
            fields.current.email = field;
          }}
          autoFocus={!hasTouchScreen}
          label="Email"
          error={problems.email}
          value={form.email}
          onChangeText={(email) => change({ email })}
          keyboardType="email-address"
          autoCapitalize="none"
          autoComplete="email"
          returnKeyType="next"
          blurOnSubmit={false}
          onSubmitEditing={() => fields.current.username?.focus()}
        />
        <Field
          ref={(field) => {
            fields.current.username = field;
          }}
          label="Username"
          prefix="@"
          error={problems.username ?? (usernameCheck.is === 'taken' ? usernameCheck.message : null)}
          good={usernameCheck.is === 'available'}
          hint={<UsernameHint check={usernameCheck} />}
          value={form.username}
          onChangeText={(username) => change({ username: username.replace(/\s/g, '') })}
          maxLength={USERNAME_MAX}
          autoCapitalize="none"
          autoCorrect={false}
          autoComplete={Platform.OS === 'web' ? 'username' : 'username-new'}
          returnKeyType="next"
          blurOnSubmit={false}
          onSubmitEditing={() => fields.current.displayName?.focus()}
        />
        <View style={styles.person}>
          <PhotoButton
            photo={photo}
            username={form.username}
            displayName={form.displayName.trim()}
            onPress={choosePhoto}
          />
          <Field
            ref={(field) => {
              fields.current.displayName = field;
            }}
            label="Display name"
            error={problems.displayName}
            hint={photo ? 'Tap the photo to change it' : 'Add photo · optional'}
            value={form.displayName}
            onChangeText={(displayName) => change({ displayName })}
            maxLength={DISPLAY_NAME_MAX}
            autoComplete="name"
            returnKeyType="next"
            blurOnSubmit={false}
            onSubmitEditing={() => fields.current.password?.focus()}
            containerStyle={styles.name}
          />
        </View>
        <View>
          <Field
            ref={(field) => {
              fields.current.password = field;
            }}
            label="Password"
            secure
            error={problems.password}
            value={form.password}
            onChangeText={(password) => change({ password })}
            autoCapitalize="none"
            autoComplete="new-password"
          />
          {form.password !== '' && <PasswordStrength password={form.password} />}
        </View>
        <BirthdayField
          value={form.birthday}
          onChange={(birthday) => change({ birthday })}
          error={problems.birthday}
        />
        {mode === 'invite' && (
          <Field
            ref={(field) => {
              // Mounted only in the invite mode. When the field goes, React calls this with null,
              // and showField then does nothing.
              fields.current.inviteCode = field;
            }}
            label="Invite code"
            placeholder="CODE-XXXX"
            error={problems.inviteCode}
            hint="Quivel is invite only right now. Ask a friend who's on it."
            value={form.inviteCode}
            onChangeText={(inviteCode) => change({ inviteCode: inviteCode.toUpperCase() })}
            autoCapitalize="characters"
            autoCorrect={false}
          />
        )}
        <TermsCheckbox
          value={form.acceptsTerms}
          onChange={(acceptsTerms) => change({ acceptsTerms })}
          error={problems.acceptTerms}
        />
        <Button label="Create account" busy={busy} disabled={mode === 'closed'} onPress={submit} />
      </View>
    </AuthScreen>
  );
}

/**
 * Says how the check stands, in the hint below the username. A taken name gets the general rules
 * here, as its own message goes to the field's error.
 */
function UsernameHint({ check }: { check: UsernameCheck }) {
  const { c } = useTheme();
  if (check.is !== 'available') {
    return (
      <Text size={12} tone="muted">
        {check.is === 'checking'
          ? 'Checking…'
          : "Letters, numbers, periods and underscores. You can't change it later."}
      </Text>
    );
  }
  // Only this outcome is a live region, so a screen reader announces it when it appears, while
  // "Checking…" comes and goes quietly.
  return (
    <View accessibilityLiveRegion="polite" style={styles.available}>
      <Icon name="check" size={15} color={c.onlineText} strokeWidth={3} />
      <Text size={13} weight="bold" tone="online">
        Available · it's yours forever
      </Text>
    </View>
  );
}

/**
 * In the row of the person the photo button keeps its fixed width, and name lets the field take
 * the rest.
 */
const styles = StyleSheet.create({
  form: { paddingHorizontal: 24, paddingTop: 20, paddingBottom: 4, gap: 14 },
  available: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  person: { flexDirection: 'row', alignItems: 'flex-start', gap: 14 },
  name: { flex: 1 },
});
