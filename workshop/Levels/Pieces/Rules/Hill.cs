namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>The place to hold in king of the hill.</summary>
public sealed class Hill : Zone;
