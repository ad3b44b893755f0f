/*
 * Keeps the defaults of Space: a Ceiling of 0, so it is open, and slabs.
 */
namespace Korvanth.Workshop.Levels.Pieces;

public sealed class Street : Space;
