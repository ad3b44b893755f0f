namespace Korvanth.Zenk.Common;

/// <summary>Days of an event, counted from its first day.</summary>
public sealed record DayRange(int From, int To);
