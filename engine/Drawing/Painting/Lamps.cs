namespace Korvanth.Engine.Drawing;

/// <summary>Gives shaders the lamps that light an object.</summary>
internal sealed class Lamps(DrawnWorld world)
{
    /// <summary>The size of the arrays in the shaders.</summary>
    private const int Most = 4;

    private readonly Vector4[] _at = new Vector4[Most],
        _colors = new Vector4[Most];

    /// <param name="bounds">The object that is drawn next.</param>
    public void Set(GlProgram program, in Box bounds, int layer, bool isLevel = false)
    {
        var count = 0;
        foreach (var lamp in world.Lights)
        {
            if (count == Most || lamp.Intensity <= 0 || (lamp.Mask >> layer & 1) == 0)
                continue;
            var at = lamp.Transform.Position;
            var nearest = Vector3.Clamp(at, bounds.Min, bounds.Max);
            if (Vector3.DistanceSquared(at, nearest) >= lamp.Range * lamp.Range)
                continue;
            _at[count] = new(at, lamp.Range);
            _colors[count++] = new(lamp.Color.Linear * (lamp.Intensity * (isLevel ? lamp.ShareOfLevel : 1)), 0);
        }
        if (count > 0)
        {
            program.Set(Uniform.LampAt, _at.AsSpan(0, count));
            program.Set(Uniform.LampColor, _colors.AsSpan(0, count));
        }
        if (program.Lamps == count)
            return;
        program.Lamps = count;
        program.Set(Uniform.LampCount, count);
    }
}
