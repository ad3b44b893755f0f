using Korvanth.Engine.Animation;

namespace Korvanth.Engine;

/// <summary>The names of the objects that are a person's bones, and whether it is the first-person view.</summary>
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
