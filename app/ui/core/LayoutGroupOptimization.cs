using Corvelle.Engine;

namespace Corvelle;

/// <summary>A layout group, and the element that stands in for it with a fixed size once it has done its work.</summary>
internal readonly record struct LayoutGroupOptimization(LayoutGroup layoutGroup, LayoutElement layoutElement);
