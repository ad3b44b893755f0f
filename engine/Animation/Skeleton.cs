using Korvanth.Engine.Animation;

namespace Korvanth.Engine;

/// <summary>Says how the objects are called that are somebody's bones, and whether he is seen by others or by himself.</summary>
public sealed class Skeleton : DataAsset
{
    /// <summary>Only the arms, from the chest on, whose object then stands at the eye.</summary>
    public bool OnlyArms;

    [Items]
    private Named[] _names = [];

    internal IEnumerable<Named> Names => _names;
}

/// <summary>The object that is a bone.</summary>
public sealed class Named
{
    public Bone Bone;
    public string As = "";
}
