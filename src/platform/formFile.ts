import type { FilePart } from '@/api/multipart';

/** React Native's forms read the file behind such a record themselves. */
export const formFile = async (part: FilePart): Promise<Blob> => part as unknown as Blob;
