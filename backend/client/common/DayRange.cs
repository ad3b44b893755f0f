namespace Korvanth.Zenk.Common;

/// <summary>Days of an event, counted from its start.</summary>
public sealed record DayRange(int From, int To);
