namespace Korvanth.Engine.Drawing;

/// <summary>Gives shaders the lamps that light an object.</summary>
internal sealed class Lamps(DrawnWorld world)
{
    /// <summary>The size of the arrays in the shaders.</summary>
    private const int Most = 4;

    private readonly Vector4[] _at = new Vector4[Most],
        _colors = new Vector4[Most];

    private int _count;

    /// <summary>Finds the lamps near the object that is drawn next.</summary>
    /// <returns>Returns false if there are none.</returns>
    public bool Find(in Box bounds, int layer, bool isLevel = false)
    {
        _count = 0;
        foreach (var lamp in world.Lights)
        {
            if (_count == Most || lamp.Intensity <= 0 || (lamp.Mask >> layer & 1) == 0)
                continue;
            var at = lamp.Transform.Position;
            var nearest = Vector3.Clamp(at, bounds.Min, bounds.Max);
            if (Vector3.DistanceSquared(at, nearest) >= lamp.Range * lamp.Range)
                continue;
            _at[_count] = new(at, lamp.Range);
            _colors[_count++] = new(lamp.Color.Linear * (lamp.Intensity * (isLevel ? lamp.ShareOfLevel : 1)), 0);
        }
        return _count > 0;
    }

    /// <summary>Gives the shader the lamps that were found.</summary>
    public void Set(GlProgram program)
    {
        if (_count > 0)
        {
            program.Set(Uniform.LampAt, _at.AsSpan(0, _count));
            program.Set(Uniform.LampColor, _colors.AsSpan(0, _count));
        }
        if (program.Lamps == _count)
            return;
        program.Lamps = _count;
        program.Set(Uniform.LampCount, _count);
    }
}
