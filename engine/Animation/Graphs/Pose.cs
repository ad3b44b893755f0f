namespace Korvanth.Engine.Animation;

/// <summary>
/// A list of numbers for a pose. For people all values are set. For parts only the animated ones are, so that code can change the others.
/// </summary>
internal sealed class Pose
{
    private readonly bool _isOfParts;

    private Pose(int length, bool isOfParts)
    {
        _isOfParts = isOfParts;
        Row = new float[length];
        IsWritten = new bool[isOfParts ? length : 0];
    }

    public static Pose Of(AnimatorGraph graph) =>
        graph.Moves == GraphTarget.Parts ? new(graph.Parts.Count * PartsMotion.Channels, true) : new(Handle.Count, false);

    public Pose Like() => new(Row.Length, _isOfParts);

    public float[] Row { get; }
    public bool[] IsWritten { get; }

    public void Clear() => Array.Clear(IsWritten);

    public void Empty()
    {
        Array.Clear(Row);
        Array.Clear(IsWritten);
    }

    public void CopyTo(Pose other)
    {
        Row.CopyTo(other.Row, 0);
        IsWritten.CopyTo(other.IsWritten, 0);
    }

    public void Write(int place, float value)
    {
        Row[place] = value;
        IsWritten[place] = true;
    }

    /// <summary>Adds a layer on top. Layers of people use different handles.</summary>
    /// <param name="only">The parts that the layer animates. Null for all.</param>
    public void Lay(Pose layer, float weight, bool[]? only)
    {
        if (_isOfParts)
            Blend(layer, weight, only);
        else
            Handle.Add(Row, layer.Row, weight);
    }

    /// <summary>Blends with another pose.</summary>
    public void Blend(Pose other, float share) => Blend(other, share, null);

    private void Blend(Pose other, float share, bool[]? only)
    {
        if (!_isOfParts)
        {
            Handle.Blend(Row, other.Row, share);
            return;
        }
        for (int i = 0; i < Row.Length; i++)
        {
            if (!other.IsWritten[i] || only != null && !only[i / PartsMotion.Channels])
                continue;
            Row[i] = IsWritten[i] ? Row[i] + (other.Row[i] - Row[i]) * share : other.Row[i];
            IsWritten[i] = true;
        }
    }
}
