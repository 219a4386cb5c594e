using Corvelle.Engine;

namespace Corvelle;

/// <summary>A layout group, and the layout element that replaces it with a fixed size once the group has arranged its children.</summary>
internal readonly record struct LayoutGroupOptimization(LayoutGroup layoutGroup, LayoutElement layoutElement);
