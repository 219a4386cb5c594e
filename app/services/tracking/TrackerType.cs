namespace Corvelle;

/// <summary>An event can have different parameters for each type of tracker. Those of <see cref="NOT_DEFINED"/> are the default.</summary>
internal enum TrackerType { NOT_DEFINED }
