namespace Korvanth.Engine.Sounds;

internal readonly record struct Listener(Vector3 Place, Vector3 Forward, Vector3 Right);

/// <summary>
/// How a position sounds to the listener: the volume, both ears, the direction from -1 to 1, and the frequency above which it is muffled.
/// </summary>
internal readonly record struct Heard(float Gain, float Left, float Right, float Side, float Tone)
{
    public static readonly Heard Flat = new(1, 1, 1, 0, 20000);

    public static Heard From(Vector3 source, in Listener listener, Group group, float obstruction)
    {
        var away = source - listener.Place;
        var distance = MathF.Max(0.01f, away.Length());
        if (distance >= group.Reach)
            return Flat with { Gain = 0 };

        var direction = away / distance;
        var close = MathF.Min(1, distance / 1.5f);
        var side = Vector3.Dot(direction, listener.Right) * close;
        var behind = MathF.Max(0, -Vector3.Dot(direction, listener.Forward)) * close;

        // Fades out in the last third of the range.
        var gain =
            MathF.Pow((float)group.Near / MathF.Max((float)group.Near, distance), (float)group.Fall / 6.02f)
            * MathF.Min(1, 3 * (1 - distance / (float)group.Reach))
            * (1 - 0.15f * behind)
            * (1 - 0.45f * obstruction);
        var tone = 20000 * MathF.Exp(-distance / 60) * (1 - 0.85f * behind);
        var angle = (0.58f * side + 1) * MathF.PI / 4;
        return new Heard(
            gain,
            MathF.Sqrt(2) * MathF.Cos(angle),
            MathF.Sqrt(2) * MathF.Sin(angle),
            side,
            tone + (MathF.Min(tone, 750) - tone) * obstruction
        );
    }
}
