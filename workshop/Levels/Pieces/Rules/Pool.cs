namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A place where players find something to throw.</summary>
public sealed class Pool : Piece;
