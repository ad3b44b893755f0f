namespace Korvanth.Vashmere.Effects;

/// <param name="IsFps">Before the local player's own eyes.</param>
public sealed record MuzzleFlashKey(MuzzleFlashType Type, bool IsFps)
{
    public override string ToString() => $"Type: {Type}, IsFps: {IsFps}";
}
