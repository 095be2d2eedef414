/*
 * Shows whether two-step sign-in is on and opens the sheets that change it. `open` holds the one
 * sheet that is up, along with what it needs. A sheet that succeeds reports an `Outcome`, which
 * `finish` notes in the shared state; the rows then follow from that state, and new backup codes
 * open a sheet of their own. The sheets are rendered outside the on/off branch, so turning it on
 * doesn't take the codes away again.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { CodeMethod, TwoStepAction } from '@/core/api/security';
import type { TwoStepState } from '@/core/records';
import { Button, Notice, Text } from '@/ui/controls';
import { inform } from '@/ui/overlays';
import { SettingsRow } from '../SettingsRow';
import { SettingsSection } from '../SettingsSection';
import { CodesSheet } from './CodesSheet';
import { PasswordSheet } from './PasswordSheet';
import { StartSheet } from './StartSheet';
import { noteCodesSeen, noteTwoStep, type Outcome, useLostCodes, useTwoStep } from './twoStep';

/**
 * One value for all three sheets, so no two can be open at once and codes exist only with the
 * sheet that shows them.
 */
type Open =
  | { sheet: 'start'; method: CodeMethod }
  | { sheet: 'password'; action: TwoStepAction }
  | { sheet: 'codes'; codes: string[] };

/** Whoever has learnt the password still can't sign in: that takes a code, too. */
export function TwoStepSection({ restricted }: { restricted: boolean }) {
  const { data: state } = useTwoStep();
  const [open, setOpen] = useState<Open | null>(null);
  const { areLost } = useLostCodes();
  // Shows nothing until the state is known, and nothing at all for a restricted account. It comes
  // after the hooks, which have to run on every render.
  if (!state || restricted) return null;
  const close = () => setOpen(null);

  // With codes, their sheet replaces the one that asked for them; without, the sheet just closes.
  // Codes are noted as seen only when there are some to show, so a change that brings none doesn't
  // touch the note about lost ones.
  function finish({ status, backupCodes }: Outcome) {
    noteTwoStep(status);
    setOpen(backupCodes && { sheet: 'codes', codes: backupCodes });
    if (backupCodes) noteCodesSeen();
  }

  // New codes open their own sheet, and a message would only get in its way. Otherwise texts get
  // their message in any case, but email only if the outcome isn't late.
  function finishStart(method: CodeMethod, outcome: Outcome) {
    finish(outcome);
    if (outcome.backupCodes) return;
    if (method === 'sms') inform('Codes by text are on');
    else if (!outcome.isLate) inform('Two-step sign-in is on');
  }

  return (
    <SettingsSection title="Two-step sign-in">
      <Text size={14} tone="muted" style={styles.about}>
        {state.enabled
          ? "After your password, Quivel asks for a code sent to you. Someone who learns your password still can't get in."
          : "Add a code by email or text after your password, so a stolen password isn't enough to get into your account."}
      </Text>
      {state.enabled && areLost && (
        <View style={styles.lost}>
          <Notice>
            The connection broke before your backup codes got here. Make new ones, so that you can sign in
            when email and texts can't reach you.
          </Notice>
          <Button
            compact
            label="Make new codes"
            onPress={() => setOpen({ sheet: 'password', action: 'backup-codes' })}
          />
        </View>
      )}
      {state.enabled ? (
        <On
          state={state}
          onStart={() => setOpen({ sheet: 'start', method: 'sms' })}
          onChange={(action) => setOpen({ sheet: 'password', action })}
        />
      ) : (
        <SettingsRow
          icon="shield"
          label="Turn on two-step sign-in"
          detail={state.emailVerified ? `Codes by email to ${state.email}` : 'Confirm your email first'}
          disabled={!state.emailVerified}
          onPress={() => setOpen({ sheet: 'start', method: 'email' })}
        />
      )}
      {open?.sheet === 'start' && (
        <StartSheet
          method={open.method}
          smsAvailable={state.smsAvailable}
          onClose={close}
          onDone={(outcome) => finishStart(open.method, outcome)}
        />
      )}
      {open?.sheet === 'password' && <PasswordSheet action={open.action} onClose={close} onDone={finish} />}
      {open?.sheet === 'codes' && <CodesSheet codes={open.codes} onClose={close} />}
    </SettingsSection>
  );
}

/**
 * `onStart` opens the sheet that adds a number, `onChange` the password sheet for the given
 * action.
 */
type OnProps = { state: TwoStepState; onStart: () => void; onChange: (action: TwoStepAction) => void };

/**
 * The rows while it is on. With a number, there is a row to remove it, even if the server can't
 * send texts now. Without one, a row to add it appears only if texts are available.
 */
function On({ state, onStart, onChange }: OnProps) {
  const { email, phone, smsAvailable, backupCodesLeft } = state;
  return (
    <>
      <SettingsRow
        icon="shield"
        label="Two-step sign-in is on"
        detail={`Codes by email to ${email}${phone ? ` or by text to ${phone}` : ''}`}
      />
      {phone ? (
        <SettingsRow
          icon={null}
          label="Stop texting codes"
          detail={`Codes go by email only (${email})`}
          onPress={() => onChange('remove-phone')}
        />
      ) : (
        smsAvailable && (
          <SettingsRow
            icon={null}
            label="Get codes by text too"
            detail="Add a mobile number"
            onPress={onStart}
          />
        )
      )}
      <SettingsRow
        icon={null}
        label="Backup codes"
        detail={`${backupCodesLeft} left · for when email and texts can't reach you`}
        onPress={() => onChange('backup-codes')}
      />
      <SettingsRow danger icon={null} label="Turn off two-step sign-in" onPress={() => onChange('off')} />
    </>
  );
}

const styles = StyleSheet.create({
  about: { paddingHorizontal: 20, paddingBottom: 4, lineHeight: 20 },
  lost: { paddingHorizontal: 20, paddingVertical: 8, gap: 10 },
});
