namespace Korvanth.Vashmere.Effects;

/// <param name="IsFps">Whether the weapon is seen in first person.</param>
public sealed record MuzzleFlashKey(MuzzleFlashType Type, bool IsFps)
{
    public override string ToString() => $"Type: {Type}, IsFps: {IsFps}";
}
