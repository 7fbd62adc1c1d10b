import type { FilePart } from '@/api/multipart';

/** React Native's forms take such a record, and read the file behind it themselves. */
export const formFile = async (part: FilePart): Promise<Blob> => part as unknown as Blob;
