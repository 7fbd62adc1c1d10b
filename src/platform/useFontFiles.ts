import { useFonts } from 'expo-font';

/** Loads typefaces, each under its name. True once all of them are there. */
export const useFontFiles = (files: Record<string, number>): boolean => useFonts(files)[0];
