namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A weapon on a wall rack that players can take.</summary>
public sealed class PickUp : Piece
{
    private const float Wide = 1.5f;

    /// <summary>The rack is behind the weapon.</summary>
    private const float Back = -0.09f;

    public string Weapon = "";

    /// <summary>The height above the floor in metres.</summary>
    public float High = 1.3f;

    /// <summary>How close a player must come to take the weapon, in metres.</summary>
    public float Reach = 1.1f;

    public override void Draw(Solid s, Level level)
    {
        s.Paint(Mat.Wood, "#8A5A38");
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
            s.Box(side * (Wide / 2 - 0.1f), (High + 0.35f) / 2, Back, 0.08f, High + 0.35f, 0.06f, 0.01f, "B");
        s.Paint(Mat.Wood, "#C79A63");
        s.Box(0, High, Back + 0.03f, Wide, 0.5f, 0.03f, 0.01f);
    }
}
