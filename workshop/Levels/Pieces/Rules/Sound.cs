namespace Korvanth.Workshop.Levels.Pieces;

public sealed class Sound : Zone
{
    public string Kind = "Birds";
    public float Echo; // 0 open, 1 tiled hall
}
