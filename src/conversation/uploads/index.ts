export { attachMenu } from './attachMenu';
export { DropArea } from './DropArea';
export { UploadTray } from './UploadTray';
export { useUploads } from './useUploads';
