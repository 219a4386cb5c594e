namespace Corvelle;

/// <summary>The fields of a request, sorted in the order in which they are signed.</summary>
internal sealed class RequestForm() : SortedDictionary<string, string?>(StringComparer.Ordinal);
