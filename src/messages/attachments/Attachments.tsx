import { StyleSheet, View } from 'react-native';
import type { Attachment, Message } from '@/core/records';
import { useSurroundings } from '../surroundings';
import { FileCard } from './FileCard';
import { PhotoGrid } from './PhotoGrid';
import { Sticker } from './Sticker';
import { VideoCard } from './VideoCard';
import { VoiceBubble } from './VoiceBubble';

type Props = {
  message: Message;
  /** Drawn in a bubble of my own. */
  mine: boolean;
  onLongPress: () => void;
};

/** A photo or a sticker. */
export const isImage = ({ kind }: Attachment) => kind === 'image';

/** Photos and videos reach almost to the edge of a bubble. */
export const hasPictures = ({ attachments }: Message) =>
  attachments.some((each) => (isImage(each) ? !each.sticker : each.video));

/** The files of a message: stickers, then photos, then the others, each as what it is. */
export function Attachments({ message, mine, onLongPress }: Props) {
  const { onOpenPhoto } = useSurroundings();
  const { attachments, conversationId } = message;
  const images = attachments.filter(isImage);
  const photos = images.filter(({ sticker }) => !sticker);
  const shared = { conversationId, mine, onLongPress };
  return (
    <View style={styles.column}>
      {images.map((image) => image.sticker && <Sticker key={image.id} attachment={image} {...shared} />)}
      {photos.length > 0 && (
        <PhotoGrid
          message={message}
          photos={photos}
          onOpen={onOpenPhoto && ((photo) => onOpenPhoto(message, attachments.indexOf(photo)))}
          onLongPress={onLongPress}
        />
      )}
      {attachments.map((attachment) => {
        if (isImage(attachment)) return null;
        const Card = attachment.voice ? VoiceBubble : attachment.video ? VideoCard : FileCard;
        return <Card key={attachment.id} attachment={attachment} {...shared} />;
      })}
    </View>
  );
}

const styles = StyleSheet.create({ column: { gap: 6, alignItems: 'flex-start' } });
