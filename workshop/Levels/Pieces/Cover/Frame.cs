namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>An invisible parent that only positions its children.</summary>
public sealed class Frame : Piece;
