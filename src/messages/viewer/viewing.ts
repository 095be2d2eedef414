import { create } from 'zustand';
import type { Attachment, Message } from '@/core/records';
import { onSignOut } from '@/core/session';

export type PhotosToView = {
  /** The photo that was tapped: its message, and its place among all attachments of the message. */
  message: Message;
  index: number;
  /** Of the whole chat, oldest first. Without them only the photos of this message are shown. */
  messages?: readonly Message[];
  /** Of a group or a nebula. */
  chatName?: string | null;
  onShowInChat?: (messageId: string) => void;
};

export type VideoToView = { conversationId: string; attachment: Attachment };

type Viewing = { photos: PhotosToView | null; video: VideoToView | null };

const nothing: Viewing = { photos: null, video: null };

/** What fills the window, above the chat that it belongs to. `ViewerHost` draws it. */
export const useViewing = create<Viewing>()(() => nothing);

export const openPhotos = (photos: PhotosToView) => useViewing.setState({ photos });
export const openVideo = (video: VideoToView) => useViewing.setState({ video });
export const closeViewers = () => useViewing.setState(nothing);

onSignOut(closeViewers);
