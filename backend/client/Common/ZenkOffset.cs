namespace Korvanth.Zenk.Common;

/// <summary>A range of a long list.</summary>
public readonly record struct ZenkOffset(int Offset, int Length);
