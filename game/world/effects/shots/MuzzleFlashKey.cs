namespace Korvanth.Vashmere.Effects;

/// <param name="IsFps">The flash of the first-person weapon.</param>
public sealed record MuzzleFlashKey(MuzzleFlashType Type, bool IsFps)
{
    public override string ToString() => $"Type: {Type}, IsFps: {IsFps}";
}
