/** What the tests use of the core, by one name each. */

export * from '@/conversation/uploads/tray';
export * from '@/conversation/uploads/uploads';
export * from '@/conversation/voice/notes';
export * as recorder from '@/conversation/voice/recorder';
export * from '@/core/api';
export * from '@/core/api/auth';
export * from '@/core/device/push';
export * from '@/core/http';
export * from '@/core/keepRunning';
export * from '@/core/live/bus';
export * from '@/core/live/connection';
export * from '@/core/session';
export * from '@/core/storage';
export * from '@/core/stores/account';
export * from '@/core/stores/chats';
export * from '@/core/stores/constellations';
export * from '@/core/stores/cxPlace';
export * from '@/core/stores/history';
export * from '@/core/stores/outbox';
export * from '@/core/stores/phonePrefs';
export * from '@/core/stores/quietHours';
export * from '@/core/stores/receive';
export * from '@/core/stores/refresh';
export * from '@/core/stores/social';
export * from '@/ui/overlays';
