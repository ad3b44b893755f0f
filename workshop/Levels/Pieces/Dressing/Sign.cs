/*
 * Draws a picture from Signs on a wall, on a board or on the ground. Draw looks up the picture for
 * Kind, adds a wooden board for some kinds, and then paints the picture a little in front of
 * whatever lies behind it.
 */
using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels.Pieces;

public enum SignKind
{
    A,
    B,
    ToA,
    ToB,
    Ring,
    Shop,
    Stencil,
}

/// <summary>A sign or mark on a wall or on the ground.</summary>
public sealed class Sign : Piece
{
    public SignKind Kind;
    public Vector2 Size = new(1.9f, 2.4f);
    public bool OnGround;

    public override void Draw(Solid s, Level level)
    {
        // A new SignKind needs an entry here, or Draw throws.
        var r = Kind switch
        {
            SignKind.A => Signs.A,
            SignKind.B => Signs.B,
            SignKind.ToA => Signs.ArrowA,
            SignKind.ToB => Signs.ArrowB,
            SignKind.Ring => Signs.Ring,
            SignKind.Shop => Signs.Shop,
            SignKind.Stencil => Signs.Stencil,
            _ => throw new InvalidOperationException($"There is no picture for the sign {Kind}."),
        };
        var isBoard = Kind is SignKind.ToA or SignKind.ToB or SignKind.Shop;
        if (isBoard)
        {
            s.Paint(Mat.Wood, TownPaint.Wood);
            s.Box(0, 0, -.05f, Size.X + .14f, Size.Y + .12f, .07f, .015f);
        }
        // The front of the board is at -.05 - .035 = -.085, so -.092 keeps the picture just clear
        // of it. OnGround takes precedence over the board's offset.
        Signs.Paint(
            s,
            r,
            0,
            0,
            Size.X,
            Size.Y,
            OnGround ? .012f
                : isBoard ? -.092f
                : -.012f,
            floor: OnGround
        );
    }
}
