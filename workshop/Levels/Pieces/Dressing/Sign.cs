using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A sign or mark on a wall or on the ground.</summary>
public sealed class Sign : Piece
{
    public string Kind = "A";
    public Vector2 Size = new(1.9f, 2.4f);
    public bool OnGround;

    public override void Draw(Solid s, Level level)
    {
        var r = Kind switch
        {
            "A" => Signs.A,
            "B" => Signs.B,
            "ToA" => Signs.ArrowA,
            "ToB" => Signs.ArrowB,
            "Ring" => Signs.Ring,
            "Shop" => Signs.Shop,
            "Stencil" => Signs.Stencil,
            _ => throw new Exception($"no sign \"{Kind}\""),
        };
        if (Kind is "ToA" or "ToB" or "Shop")
        {
            s.Paint(Mat.Wood, TownPaint.Wood);
            s.Box(0, 0, -.05f, Size.X + .14f, Size.Y + .12f, .07f, .015f);
        }
        Signs.Paint(
            s,
            r,
            0,
            0,
            Size.X,
            Size.Y,
            OnGround ? .012f
                : Kind is "ToA" or "ToB" or "Shop" ? -.092f
                : -.012f,
            floor: OnGround
        );
    }
}
