namespace Korvanth.Engine.Animation;

/// <summary>A clip combined with the hold of a weapon, computed once for fast blending.</summary>
internal sealed class HeldClip
{
    private const int Rate = 60;
    private readonly float _length;
    private readonly bool _loops;
    private readonly int _count;
    private readonly float[] _rows;

    /// <summary>An angle crosses half a turn between this row and the next, so they must not be interpolated.</summary>
    private readonly bool[] _turned;

    public HeldClip(Clip clip, Hold hold, bool inFirstPerson)
    {
        _length = clip.Length;
        _loops = clip.Loop;
        _count = Math.Max(2, (int)MathF.Ceiling(_length * Rate) + 1);
        _rows = new float[_count * Handle.Count];
        var from =
            !inFirstPerson ? hold.ThirdRow
            : clip.Sighted ? hold.SightedRow
            : hold.FirstRow;
        for (int i = 0; i < _count; i++)
        {
            var row = Row(i);
            from.CopyTo(row);
            clip.Sample(MathF.Min(i / (float)Rate, _length), row, offset: true, inFirstPerson ? hold.First.Scale : hold.Third.Scale);
            if (!hold.NeedsTwoHands)
            {
                // This weapon has no position for the left hand.
                row[Handle.LeftOn + 4] += row[Handle.LeftOn];
                row[Handle.LeftOn] = 0;
            }
            // A full turn ends at its start, so that the next clip does not turn back.
            for (int k = Handle.Weapon + 3; k < Handle.Weapon + 6; k++)
                row[k] -= 360 * MathF.Round(row[k] / 360);
        }
        _turned = new bool[_count];
        for (int i = 0; i + 1 < _count; i++)
        for (int k = Handle.Weapon + 3; k < Handle.Weapon + 6; k++)
            _turned[i] |= MathF.Abs(Row(i + 1)[k] - Row(i)[k]) > 180;
    }

    private Span<float> Row(int i) => _rows.AsSpan(i * Handle.Count, Handle.Count);

    /// <summary>Writes the handles of weapon and arms.</summary>
    /// <param name="time">As a multiple of the length. Looping clips start again after 1, others stop there.</param>
    public void Pose(float time, Span<float> to)
    {
        to = to[Handle.BodyCount..];
        time = _loops ? time - MathF.Floor(time) : Math.Clamp(time, 0, 1);
        var at = time * _length * Rate;
        var i = Math.Min((int)at, _count - 2);
        Row(i)[Handle.BodyCount..].CopyTo(to);
        if (!_turned[i])
            Handle.Blend(to, Row(i + 1)[Handle.BodyCount..], MathF.Min(at - i, 1));
    }
}
