namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>The area that the teams fight for in king of the hill.</summary>
public sealed class Hill : Zone;
