/*
 * Adds a team to Zone; Side is Guards unless set.
 */
namespace Korvanth.Workshop.Levels.Pieces;

public sealed class Shop : Zone
{
    public Side Side;
}
