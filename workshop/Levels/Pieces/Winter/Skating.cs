/*
 * Draws skate traces as chains of thin quads just above the ice, each chain turning by the same
 * angle at every step until it has nine pieces or would leave Size.
 */
namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>Traces of skates on the ice, in wide curves around a point.</summary>
public sealed class Skating : Piece
{
    private const float Line = .035f;

    public Vector2 Size = new(8, 8);
    public int Tracks = 14;

    public override void Draw(Solid s, Level level)
    {
        // The seed comes from the place of the piece in the level, so rinks in different places
        // can differ.
        int seed = (int)(s.Matrix.M41 * 3 + s.Matrix.M43);
        s.Paint(Mat.Plain, "#D4E9F2", .7f);
        for (int t = 0; t < Tracks; t++)
        {
            float Lot(int k) => Noise.Rnd(t, seed, k);
            var at = new Vector3((Lot(1) - .5f) * Size.X, 0, (Lot(2) - .5f) * Size.Y);
            float turn = Lot(3) * MathF.Tau,
                bend = (Lot(4) - .5f) * .5f;
            for (int i = 0; i < 9; i++, turn += bend)
            {
                var ahead = new Vector3(MathF.Cos(turn), 0, MathF.Sin(turn));
                var next = at + ahead * .55f;
                // A piece that would cross the edge isn't drawn and ends its track.
                if (MathF.Abs(next.X) > Size.X / 2 || MathF.Abs(next.Z) > Size.Y / 2)
                    break;
                var side = new Vector3(-ahead.Z, 0, ahead.X) * (Line / 2);
                var up = Vector3.UnitY * .006f;
                s.Poly(Vector3.UnitY, at - side + up, at + side + up, next + side + up, next - side + up);
                at = next;
            }
        }
    }
}
