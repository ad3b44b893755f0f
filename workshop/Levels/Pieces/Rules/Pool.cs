namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A place where players pick up things to throw.</summary>
public sealed class Pool : Piece;
