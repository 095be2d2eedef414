export { attachMenu } from './attachMenu';
export { DropArea } from './DropArea';
export { UploadTray } from './UploadTray';
export { clearTray, isUploading, readyAttachments } from './uploads';
export { useUploads } from './useUploads';
