/*
 * Works out who is in a nebula's voice call and tells the chat's members. Who joined and who
 * shares comes from the running call, while mutes stand in cx.voiceMutes and so outlast it;
 * voiceIn joins the two. setVoiceMute only stores the change, so clients hear of it once tellVoice
 * is called.
 */
import type { VoiceEntry } from '@/core/constellationRecords';
import { callIn, joinedIn } from '../calls/access';
import type { Chat } from '../chats/state';
import type { Service } from '../server/frame';
import { nebulaOfChat } from './access';
import type { Constellation, StoredNebula } from './state';

/** A moderator's word holds until it is taken back, whoever leaves and comes again meanwhile. */
export const isVoiceMuted = (cx: Constellation, nebula: StoredNebula, userId: string) =>
  cx.voiceMutes.some((mute) => mute.nebulaId === nebula.id && mute.userId === userId);

export function setVoiceMute(cx: Constellation, nebula: StoredNebula, userId: string, muted: boolean) {
  // Taking the pair out before adding it again keeps one entry at most, so muting twice is
  // harmless.
  const others = cx.voiceMutes.filter((mute) => mute.nebulaId !== nebula.id || mute.userId !== userId);
  cx.voiceMutes = muted ? [...others, { nebulaId: nebula.id, userId }] : others;
}

export function voiceIn(service: Service, cx: Constellation, nebula: StoredNebula): VoiceEntry {
  const chat = service.state.chats.get(nebula.conversationId);
  const call = chat && callIn(service, chat)?.call;
  const userIds = call ? joinedIn(call) : [];
  // Only sharers who have also joined count, so live can't be true with userIds empty.
  const sharing = call ? service.rooms.sharing(call.id).filter((id) => userIds.includes(id)) : [];
  return {
    nebulaId: nebula.id,
    callId: call?.id ?? null,
    userIds,
    live: sharing.length > 0,
    sharing,
    muted: userIds.filter((id) => isVoiceMuted(cx, nebula, id)),
  };
}

export function tellVoice(service: Service, chat: Chat) {
  const { cx, nebula } = nebulaOfChat(service.state, chat) ?? {};
  if (!cx || !nebula) return;
  service.live.emit(chat.members.keys(), 'constellation:voice', {
    constellationId: cx.id,
    voice: voiceIn(service, cx, nebula),
  });
}
