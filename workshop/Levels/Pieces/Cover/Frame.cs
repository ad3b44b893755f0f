namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>Does nothing itself: a place for others to stand in.</summary>
public sealed class Frame : Piece;
