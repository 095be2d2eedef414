import type { ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { RingSomeSheet } from '@/calls/RingSomeSheet';
import { useChatNow } from '@/conversation/useChatNow';
import { useStore } from '@/core/stores/store';
import { openGroupSettings, openProfile } from '@/navigation';
import { chatTitle, isMuted, onMobile, presenceHeader, seenSince } from '@/rules';
import { ChatAvatar } from '@/ui/avatars';
import { IconButton, Opener, Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { useWide } from '@/ui/layout';
import { inform } from '@/ui/overlays';
import { goBack } from '@/ui/Screen';
import { useTheme } from '@/ui/theme';
import { useWhileTrue } from '@/ui/useWhileTrue';
import { chatMenu } from '../chatActions';
import { GlowMark, useMarks } from '../strip/marks';
import { useMembersLine } from '../useMembersLine';
import { CallControls, GroupCall } from './CallControls';
import type { ShownChat } from './shownChat';
import { useChatCall } from './useChatCall';

/** At the usual text size, a name has room beside all buttons from this width on, and beside the others from that. */
const ROOMY = 380;
const NARROW = 340;

type Props = { chat: ShownChat; onSearch: () => void };

export function ChatHeader({ chat, onSearch }: Props) {
  const { width, fontScale } = useWindowDimensions();
  const room = width / Math.min(fontScale, LARGEST);
  const isTight = room < ROOMY;
  const call = useChatCall(chat);
  const [choosesWho, setChoosesWho] = useWhileTrue(call.canRingSome);
  const chooseWho = () => {
    // Somebody may have called since the menu was opened.
    if (!useStore.getState().calls[chat.id]) return setChoosesWho(true);
    return inform("There's already a call here", 'Join it at the top of the chat.');
  };
  const ringSome = call.canRingSome ? chooseWho : undefined;
  const openMenu = () => {
    const held = useStore.getState().conversations[chat.id];
    if (held)
      chatMenu(held, { inChat: true, onRingSome: ringSome, onSearch: isTight ? onSearch : undefined });
  };
  return (
    <>
      <ChatBar>
        <Title chat={chat} lines={room < NARROW ? 2 : 1} />
        {(chat.canMessage || chat.kind === 'group') && (
          <CallControls chat={chat} call={call} onRingSome={ringSome} />
        )}
        {!isTight && <IconButton name="search" label="Search this chat" box={40} onPress={onSearch} />}
        <IconButton name="more" label="More options" box={40} onPress={openMenu} />
      </ChatBar>
      {chat.kind === 'group' && <GroupCall chat={chat} call={call} />}
      {choosesWho && <RingSomeSheet chat={chat} onClose={() => setChoosesWho(false)} />}
    </>
  );
}

/** The header's frame, with the way back. It stands there before the chat does. */
export function ChatBar({ children }: { children?: ReactNode }) {
  const { c } = useTheme();
  const insets = useSafeAreaInsets();
  const wide = useWide();
  return (
    <View style={{ backgroundColor: c.barBg, paddingTop: insets.top }}>
      <View style={[styles.bar, { borderColor: c.line }]}>
        {wide ? (
          <View style={styles.gap} />
        ) : (
          <IconButton name="back" label="Back" size={24} color={c.ink} onPress={goBack} />
        )}
        {children}
      </View>
    </View>
  );
}

/** How far the user's text size enlarges the header's. */
const LARGEST = 1.3;

function Title({ chat, lines }: { chat: ShownChat; lines: number }) {
  const { c } = useTheme();
  const now = useChatNow(chat.id);
  const title = chatTitle(chat);
  const { glow } = useMarks(chat);
  const partner = chat.kind === 'dm' ? chat.partner : undefined;
  const presence = useStore((s) => (partner ? s.presence[partner.id] : undefined));
  const open = partner ? openProfile : openGroupSettings;
  return (
    <View accessibilityRole="header" accessibilityLabel={title} style={styles.heading}>
      <Opener
        label={`${title}, ${partner ? 'view profile' : 'group settings'}`}
        onPress={open && (() => open(partner?.id ?? chat.id))}
        style={styles.title}
      >
        <ChatAvatar
          chat={chat}
          size={40}
          status={presence?.status}
          mobile={onMobile(presence)}
          ring={c.barBg}
        />
        <View style={styles.lines}>
          <View style={styles.name}>
            <Text
              display
              size={18}
              numberOfLines={lines}
              maxFontSizeMultiplier={LARGEST}
              style={styles.shrink}
            >
              {title}
            </Text>
            {isMuted(chat, now) && <Icon name="bellOff" size={14} color={c.faint} />}
          </View>
          {/* Beside four buttons a phone has just enough room for the name. */}
          <View style={styles.name}>
            {partner ? <PresenceLine chat={chat} now={now} /> : <MembersLine chat={chat} />}
            {glow && <GlowMark glow={glow} />}
          </View>
        </View>
      </Opener>
    </View>
  );
}

function PresenceLine({ chat, now }: { chat: ShownChat; now: number }) {
  const partnerId = chat.partner?.id ?? '';
  const presence = useStore((s) => s.presence[partnerId]);
  const messages = useStore((s) => s.messages[chat.id]?.list);
  return <Line text={presenceHeader(seenSince(presence, messages, partnerId), now)} />;
}

const MembersLine = ({ chat }: { chat: ShownChat }) => <Line text={useMembersLine(chat)} />;

const Line = ({ text }: { text: string }) =>
  text !== '' && (
    <Text size={13} tone="muted" numberOfLines={1} maxFontSizeMultiplier={LARGEST} style={styles.shrink}>
      {text}
    </Text>
  );

const styles = StyleSheet.create({
  bar: {
    minHeight: 64,
    flexDirection: 'row',
    alignItems: 'center',
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  gap: { width: 12 },
  heading: { flex: 1, minWidth: 0 },
  title: {
    minHeight: 56,
    paddingVertical: 6,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
  },
  lines: { flex: 1, minWidth: 0 },
  name: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  shrink: { flexShrink: 1 },
});
