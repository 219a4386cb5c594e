namespace Corvelle;

/// <summary>Tells that something changed; the listener looks up what it needs.</summary>
internal delegate void Callback();
