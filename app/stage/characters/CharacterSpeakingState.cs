/*
 * Selects a figure's look: SPEAKING enlarges it, NOT_SPEAKING darkens it, IDLE does neither.
 */
namespace Corvelle;

internal enum CharacterSpeakingState { IDLE, SPEAKING, NOT_SPEAKING }
