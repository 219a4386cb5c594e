namespace Corvelle;

/// <summary>Trackers may want parameters of their own for an event. All others take those of <see cref="NOT_DEFINED"/>.</summary>
internal enum TrackerType { NOT_DEFINED }
