/*
 * Adds a kind of sound to Zone, "Birds" unless set.
 */
namespace Korvanth.Workshop.Levels.Pieces;

public sealed class Sound : Zone
{
    public string Kind = "Birds";
}
