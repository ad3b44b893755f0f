namespace Korvanth.Workshop.Levels.Pieces;

public sealed class Sound : Zone
{
    public string Kind = "Birds";
    public float Echo; // from 0 in the open to 1 in a tiled hall
}
