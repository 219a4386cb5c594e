namespace Corvelle;

/// <summary>What a request says, in the order in which it is signed.</summary>
internal sealed class RequestForm() : SortedDictionary<string, string?>(StringComparer.Ordinal);
