export { runDetail } from '@/core/stores/runDetail';
