/** All that is written in nebulas, trails and signals, fetched together: its views share most of what they are made of. */
export { NebulaChat } from './nebulas/NebulaChat';
export { NebulaGlance } from './nebulas/NebulaGlance';
export { ForumList } from './threads/ForumList';
export { NewPostRoute } from './threads/NewPostScreen';
export { ThreadRoute } from './threads/ThreadScreen';
