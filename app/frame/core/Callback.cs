namespace Corvelle;

/// <summary>Handler for changes. It has no arguments: the listener reads the new values itself.</summary>
internal delegate void Callback();
