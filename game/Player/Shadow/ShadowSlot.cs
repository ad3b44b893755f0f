/*
 * Holds three consecutive particle indexes, of which only `main` marks the empty slot, since
 * `None` is (-1, 0, 1).
 */
namespace Korvanth.Vashmere.Player;

/// <summary>The indexes of a player's three shadows.</summary>
public readonly record struct ShadowSlot(int main, int leftFoot, int rightFoot)
{
    public const int Size = 3;

    public static readonly ShadowSlot None = From(-1);

    public bool IsNone => main == None.main;

    public static ShadowSlot From(int first) => new(first, first + 1, first + 2);
}
