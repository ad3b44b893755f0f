using Korvanth.Engine.Animation;

namespace Korvanth.Engine;

/// <summary>The names of the objects that are a person's bones.</summary>
public sealed class Skeleton : DataAsset
{
    /// <summary>Only the arms for the first-person view. The chest is then at the eye.</summary>
    public bool OnlyArms;

    [Items]
    private Named[] _names = [];

    internal IEnumerable<Named> Names => _names;
}

/// <summary>The object of a bone.</summary>
public sealed class Named
{
    public Bone Bone;
    public string As = "";
}
