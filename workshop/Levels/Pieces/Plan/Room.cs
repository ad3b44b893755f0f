/*
 * Replaces the defaults of Space with a 3.4 m ceiling, which makes it indoor, and tiles.
 */
namespace Korvanth.Workshop.Levels.Pieces;

public sealed class Room : Space
{
    public Room() => (Ceiling, Paving) = (3.4f, Paving.Tiles);
}
